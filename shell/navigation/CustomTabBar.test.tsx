/*
 * Renders the tab bar with three unread counts and checks that a screen reader hears the exact
 * number while the badge stops at 99+.
 */
import { render, screen } from '@testing-library/react-native'
import type { BottomTabBarProps } from 'expo-router/js-tabs'

import { useChatUnread } from '@/lib/chats/unread'
import { Phone } from '@/test/Phone'

import { CustomTabBar } from './CustomTabBar'

jest.mock('@/lib/chats/unread', () => ({ useChatUnread: jest.fn() }))

/**
 * Index 1 puts the map in front. 'hidden' is no key of TABS, so five routes must give four tabs.
 */
const state = { index: 1, routes: ['feed', 'map', 'chat', 'profile', 'hidden'].map(name => ({ name, key: name })) }

test.each([
  [0, 'Чаты', null],
  [99, 'Чаты, непрочитанных: 99', '99'],
  [100, 'Чаты, непрочитанных: 100', '99+'],
])('%i unread messages', (count, spoken, shown) => {
  jest.mocked(useChatUnread).mockReturnValue(count)
  render(<CustomTabBar {...({ state } as unknown as BottomTabBarProps)} />, { wrapper: Phone })
  expect(screen.getAllByRole('tab')).toHaveLength(4)
  expect(screen.getByRole('tab', { name: spoken })).toBeOnTheScreen()
  expect(screen.getByRole('tab', { selected: true })).toHaveAccessibleName('Карта')
  if (shown) expect(screen.getByText(shown)).toBeOnTheScreen()
})
