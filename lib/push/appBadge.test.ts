/*
 * Checks what syncing the icon's number does to the phone's notifications, with expo-notifications
 * mocked. The mocks say what the icon and the shade show; the recorded calls tell which numbers
 * were written and what was dismissed.
 */
import {
  dismissNotificationAsync,
  getBadgeCountAsync,
  getPresentedNotificationsAsync,
  setBadgeCountAsync,
} from 'expo-notifications'
import { Platform } from 'react-native'

import { syncAppBadge } from './appBadge'

// Clears the recorded calls, which the tests compare whole, but keeps the mocked return values.
beforeEach(() => jest.clearAllMocks())

test.each([
  ['a count is rounded down', 0, 3.7, [[3]]],
  ['the last message read clears the icon', 2, 0, [[0]]],
  ['an empty icon is left alone, or Android would empty the shade', 0, 0, []],
])('%s', async (_name, shown, count, written) => {
  jest.mocked(getBadgeCountAsync).mockResolvedValue(shown)
  await syncAppBadge(count)
  expect(jest.mocked(setBadgeCountAsync).mock.calls).toEqual(written)
})

/**
 * The first three share an activity, so it can't tell the message from the rest; the last has
 * neither type nor activity.
 */
const SHOWN = {
  message: { type: 'message', activityId: 'a' },
  question: { type: 'confirm_request', activityId: 'a' },
  reminder: { activityId: 'a' },
  'drawn by the system': { 'android.title': 'Анна' },
}

// On Android the first zero dismisses two of four, so 2 is written. The mock still lists four at
// the second zero; nothing more is dismissed, and 4 is written.
test.each([
  ['android', ['message', 'drawn by the system'], [1, 2, 4]],
  ['ios', [], [1, 0, 0]],
] as const)('on %s the last message read takes no other notification away', async (os, dismissed, badges) => {
  const platform = jest.replaceProperty(Platform, 'OS', os)
  jest.mocked(getBadgeCountAsync).mockResolvedValue(1)
  const shown = Object.entries(SHOWN).map(([identifier, data]) => ({ request: { identifier, content: { data } } }))
  jest.mocked(getPresentedNotificationsAsync).mockResolvedValue(shown as never)
  // By the next look others may have come.
  for (const unread of [1, 0, 0]) await syncAppBadge(unread)
  expect(jest.mocked(dismissNotificationAsync).mock.calls.flat()).toEqual(dismissed)
  expect(jest.mocked(setBadgeCountAsync).mock.calls.flat()).toEqual(badges)
  platform.restore()
})
