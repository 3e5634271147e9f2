/*
 * Checks that `useNow` catches up when the clock jumps ahead between reading the time and setting
 * its timer.
 */
import { act, renderHook } from '@testing-library/react-native'

import { HOUR_MS, MINUTE_MS } from '../durations'
import { useNow } from './useNow'

test('a device that paused while it was drawing soon shows the present', async () => {
  jest.useFakeTimers()
  let pauseMs = HOUR_MS
  const { result } = await renderHook(() => {
    const now = useNow()
    // Jumps an hour in the first render only; later renders add 0.
    jest.setSystemTime(Date.now() + pauseMs)
    pauseMs = 0
    return now
  })
  await act(() => jest.advanceTimersByTime(2000))
  expect(Date.now() - result.current).toBeLessThan(MINUTE_MS)
  jest.useRealTimers()
})
