import { useCallback, useLayoutEffect, useRef } from 'react'

/** One function for a component's whole life that calls the latest `callback`: for timers and listeners. */
export function useLatest<Args extends unknown[], Result>(
  callback: (...args: Args) => Result,
): (...args: Args) => Result {
  const latest = useRef(callback)
  useLayoutEffect(() => {
    latest.current = callback
  })
  return useCallback((...args) => latest.current(...args), [])
}
