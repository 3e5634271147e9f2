import { act } from '@testing-library/react-native'
import { router, Stack } from 'expo-router'
import { renderRouter } from 'expo-router/testing-library'

import { usePageTitle } from './pageTitle.web'

function Page({ title }: { title?: string }) {
  usePageTitle(title)
  return null
}

test('the tab is named after the page in front, and each that the app opens is read out', () => {
  const spoken = { textContent: '' }
  const host = { style: {}, attachShadow: () => ({ append: () => {} }) }
  const tab = {
    title: '',
    body: { appendChild: () => host },
    createElement: (tag: string) => (tag === 'p' ? spoken : host),
  }
  Object.assign(globalThis, { document: tab })
  renderRouter({
    _layout: () => <Stack />,
    index: () => <Page title="Лента" />,
    settings: () => <Page title="Настройки" />,
    achievements: () => <Page />,
  })
  const named = () => [tab.title, spoken.textContent]
  expect(named()).toEqual(['Лента — Velmora', ''])
  act(() => router.push('/settings'))
  expect(named()).toEqual(['Настройки — Velmora', 'Настройки'])
  act(() => router.push('/achievements'))
  expect(named()).toEqual(['Velmora', ''])
  act(() => router.dismissAll())
  expect(named()).toEqual(['Лента — Velmora', 'Лента'])
})
