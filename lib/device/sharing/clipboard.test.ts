import { AppState, Platform } from 'react-native'

import { watchClipboard } from './clipboard'

jest.mock('expo-clipboard', () => ({ addClipboardListener: () => ({ remove: () => {} }) }))

afterEach(() => jest.restoreAllMocks())

test.each([
  ['android', ['change', 'focus']],
  ['ios', ['change']],
] as const)('on %s listens to the events that the system has: %s', (system, events) => {
  jest.replaceProperty(Platform, 'OS', system)
  const listen = jest
    .spyOn(AppState, 'addEventListener')
    .mockClear()
    .mockReturnValue({ remove: () => {} })
  watchClipboard(() => {})
  expect(listen.mock.calls.map(([event]) => event)).toEqual(events)
})
