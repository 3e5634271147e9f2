/*
 * Runs `useRetry` on fake timers and notes the second of every question, so the growing and
 * restarted pauses show as plain numbers.
 */
import { renderHook } from '@testing-library/react-native'

import { setAppState, setConnected } from '@/test/comings'

import { useRetry } from './useRetry'

test('spares a service in trouble, but not somebody who comes back', () => {
  jest.useFakeTimers()
  const ask = jest.fn()
  const { rerender } = renderHook((isBehind: boolean) => useRetry(ask, isBehind), { initialProps: true })
  const begunAt = Date.now()
  const asked: number[] = []
  ask.mockImplementation(() => asked.push((Date.now() - begunAt) / 1000))
  const pass = (seconds: number) => jest.advanceTimersByTime(seconds * 1000)

  // Pauses of 10, 20, 40, 60 and 60 seconds: doubling stops at the cap.
  pass(200)
  expect(asked.splice(0)).toEqual([10, 30, 70, 130, 190])
  for (const isConnected of [false, true]) setConnected(isConnected)
  pass(30)
  expect(asked.splice(0)).toEqual([210, 230])
  // The timer due at 270 fires without asking; the return at 300 starts over with 10 seconds,
  // hence 310.
  setAppState('background')
  pass(70)
  expect(asked).toEqual([])
  setAppState('active')
  pass(10)
  expect(asked.splice(0)).toEqual([310])
  rerender(false)
  pass(100)
  expect(asked).toEqual([])
  jest.useRealTimers()
})
