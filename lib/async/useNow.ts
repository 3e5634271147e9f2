import { useCallback, useEffect, useState } from 'react'

import { useRefetchOnResume } from '../client/network'
import { MINUTE_MS } from '../durations'
import { addDays } from '../text/format'
import { useOnReturn } from './focus'

/** Timers may fire a little early, which would show the minute that is just ending. */
const MARGIN = 1 / 60

/** The present moment, renewed just after each full minute (or other step) and when the app is back. */
export function useNow(stepMs = MINUTE_MS): number {
  const [now, setNow] = useState(Date.now)
  const renew = useCallback(() => setNow(Date.now()), [])

  useEffect(() => {
    const timer = setTimeout(renew, stepMs - (now % stepMs) + stepMs * MARGIN)
    return () => clearTimeout(timer)
  }, [now, stepMs, renew])
  useRefetchOnResume(renew)
  return now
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
