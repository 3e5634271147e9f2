/*
 * Checks which side the hook settles on when no starting side is given, with the requests mocked.
 */
import { act, renderHook } from '@testing-library/react-native'

import { listMyActivities, type MySide } from '@/lib/activities/mine'
import { activityOf } from '@/test/activity'

import { useMyActivities } from './useMyActivities'

jest.mock('@/lib/activities/mine')

/**
 * The named sides get one meeting each, the others none. Calling it again changes what the next
 * load receives.
 */
const serve = (...sides: MySide[]) =>
  jest.mocked(listMyActivities).mockImplementation(async side => (sides.includes(side!) ? [activityOf()] : []))

test('somebody who only hosts is shown that side, and stays on it', async () => {
  serve('host')
  const { result } = renderHook(() => useMyActivities())
  // The empty act lets the mocked answers arrive and their state settle.
  await act(async () => {})
  expect(result.current.tab).toBe('host')

  // Guest meetings now exist, but the first load has already stored the host's side as picked.
  serve('host', 'guest')
  await act(() => result.current.loaded.reload())
  expect(result.current).toMatchObject({ tab: 'host', guest: [{}] })
})

test('a side picked before the answer is kept', async () => {
  serve('host')
  const { result } = renderHook(() => useMyActivities())
  await act(async () => result.current.pickTab('guest'))
  expect(result.current).toMatchObject({ tab: 'guest', host: [{}] })
})
