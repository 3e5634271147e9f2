/*
 * Runs the browser's hook with a hand-made `document` and follows a walk through three pages. Each
 * step is checked by the tab's title, and the whole walk by what was written for reading out.
 */
import { act } from '@testing-library/react-native'
import { router, Stack } from 'expo-router'
import { renderRouter } from 'expo-router/testing-library'
import { useState } from 'react'

import { usePageTitle } from './pageTitle.web'

function Page({ title }: { title?: string }) {
  usePageTitle(title)
  return null
}

test('the tab is named after the page in front, and each that the app opens is read out once', () => {
  const said = ['']
  const spoken = {
    get textContent() {
      return said.at(-1)!
    },
    set textContent(text) {
      said.push(text)
    },
  }
  const host = { style: {}, attachShadow: () => ({ append: () => {} }) }
  const tab = {
    title: '',
    body: { appendChild: () => host },
    createElement: (tag: string) => (tag === 'p' ? spoken : host),
  }
  // Early enough, although the hook's module is loaded already: it touches `document` only when
  // its naming timer fires.
  Object.assign(globalThis, { document: tab })
  let load = () => {}
  renderRouter({
    _layout: () => <Stack />,
    index: () => <Page title="Лента" />,
    settings: function Settings() {
      const [isLoaded, setIsLoaded] = useState(false)
      load = () => setIsLoaded(true)
      // The new key mounts the page afresh, so its title is given up and claimed again; the same
      // text must not be written twice.
      return <Page key={`${isLoaded}`} title="Настройки" />
    },
    achievements: () => <Page />,
  })
  const titleAfter = (step: () => void) => {
    act(step)
    // The tab gets its name 300 ms after the last change.
    jest.runOnlyPendingTimers()
    return tab.title
  }
  expect(titleAfter(() => {})).toBe('Лента — Velmora')
  expect(titleAfter(() => router.push('/settings'))).toBe('Настройки — Velmora')
  expect(titleAfter(() => load())).toBe('Настройки — Velmora')
  expect(titleAfter(() => router.push('/achievements'))).toBe('Velmora')
  expect(titleAfter(() => router.dismissAll())).toBe('Лента — Velmora')
  // The first «Лента» is missing because the first naming only opens the announcer.
  expect(said).toEqual(['', 'Настройки', '', 'Лента'])
})
