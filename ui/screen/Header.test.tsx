/*
 * Presses the back button of a rendered `Header` inside a test router and checks the path on which
 * `goBack` ends, once with a screen beneath and once without.
 */
import { act, userEvent } from '@testing-library/react-native'
import { router } from 'expo-router'
import { renderRouter, screen } from 'expo-router/testing-library'
import { Text } from 'react-native'

import { Header } from './Header'

const routes = {
  index: () => <Text>Лента</Text>,
  people: () => <Text>Люди</Text>,
  settings: () => <Header title="Настройки" />,
}

test('goes back to the screen beneath', async () => {
  const { getPathname } = renderRouter(routes, { initialUrl: '/people' })
  // The push lays `/settings` over `/people`, so `stepOut` has a screen to go back to.
  act(() => router.push('/settings'))
  await userEvent.press(await screen.findByRole('button', { name: 'Назад' }))
  expect(getPathname()).toBe('/people')
})

test('leads home from a screen opened by its address', async () => {
  const { getPathname } = renderRouter(routes, { initialUrl: '/settings' })
  await userEvent.press(await screen.findByRole('button', { name: 'Назад' }))
  expect(getPathname()).toBe('/')
})
