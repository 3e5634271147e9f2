import { useCallback, useEffect, useState } from 'react'

import { useRefetchOnResume } from '../client/network'
import { MINUTE_MS } from '../durations'
import { addDays } from '../text/format'
import { useOnReturn, useWhileFocused } from './focus'
import { isAppActive } from './useAppActive'
import { useLatest } from './useLatest'

/** Timers may fire a little early, which would show the minute that is just ending. */
const MARGIN = 1 / 60

/** At once if that step has begun meanwhile. No longer than a step, though the device's clock was set back. */
const untilNextStep = (now: number, stepMs: number): number =>
  Math.min(stepMs, now - (now % stepMs) + stepMs - Date.now()) + stepMs * MARGIN

/** The present moment, renewed just after each full minute (or other step) and when the app is back. */
export function useNow(stepMs = MINUTE_MS): number {
  const [now, setNow] = useState(Date.now)
  const renew = useCallback(() => setNow(Date.now()), [])

  useEffect(() => {
    const timer = setTimeout(renew, untilNextStep(now, stepMs))
    return () => clearTimeout(timer)
  }, [now, stepMs, renew])
  useRefetchOnResume(renew)
  return now
}

/** Calls back just after each full minute while the user looks at the screen. */
export function useEachMinute(listener: () => unknown): void {
  const tell = useLatest(listener)
  useWhileFocused(() => {
    let timer: ReturnType<typeof setTimeout>
    const wait = () => {
      timer = setTimeout(ring, untilNextStep(Date.now(), MINUTE_MS))
    }
    const ring = () => {
      wait()
      if (isAppActive()) tell()
    }
    wait()
    return () => clearTimeout(timer)
  })
}

/** When the user came to the screen, or last came back to it. For what must not change before their eyes. */
export function useTimeOfVisit(): number {
  const [cameAt, setCameAt] = useState(Date.now)
  const renew = useCallback(() => setCameAt(Date.now()), [])
  useOnReturn(renew)
  useRefetchOnResume(renew)
  return cameAt
}

/** The midnight at which the present day began. For texts such as «Сегодня», which would outlive their day. */
export const useToday = (): number => addDays(useNow(), 0).getTime()
