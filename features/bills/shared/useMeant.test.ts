/*
 * Sends the hook through trips to the background of various lengths and checks which sum a press
 * declares after each.
 */
import { act, renderHook } from '@testing-library/react-native'

import { setAppState } from '@/test/comings'

import { useMeant } from './useMeant'

test('a permission question, or a look at a message, makes nobody mean the sum that has come meanwhile', () => {
  jest.useFakeTimers()
  const { result, rerender } = renderHook((sum: number) => useMeant(sum), { initialProps: 1365 })
  const meantAfter = (secondsAway: number): number => {
    act(() => setAppState('background'))
    jest.advanceTimersByTime(secondsAway * 1000)
    rerender(1665)
    act(() => setAppState('active'))
    return result.current.meant()
  }
  // Three seconds fall short of the ten that replace the remembered sum, so 1365 outlives both;
  // the last minute away began with 1665 on the screen.
  expect([60, 3, 3, 60].map(meantAfter)).toEqual([1365, 1365, 1365, 1665])
})
