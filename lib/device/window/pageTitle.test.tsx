import { act } from '@testing-library/react-native'
import { router, Stack } from 'expo-router'
import { renderRouter } from 'expo-router/testing-library'

import { usePageTitle } from './pageTitle.web'

function Page({ title }: { title?: string }) {
  usePageTitle(title)
  return null
}

test('the tab is named after the page in front', () => {
  const tab = { title: '' }
  Object.assign(globalThis, { document: tab })
  renderRouter({
    _layout: () => <Stack />,
    index: () => <Page title="Лента" />,
    settings: () => <Page title="Настройки" />,
    achievements: () => <Page />,
  })
  expect(tab.title).toBe('Лента — Velmora')
  act(() => router.push('/settings'))
  expect(tab.title).toBe('Настройки — Velmora')
  act(() => router.push('/achievements'))
  expect(tab.title).toBe('Velmora')
  act(() => router.dismissAll())
  expect(tab.title).toBe('Лента — Velmora')
})
