import { getBadgeCountAsync, setBadgeCountAsync } from 'expo-notifications'

import { syncAppBadge } from './appBadge'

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
