import { useCallback, useEffect, useState } from 'react'

import { useRefetchOnResume } from '../client/network'
import { MINUTE_MS } from '../durations'
import { addDays } from '../text/format'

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

/** The midnight at which the present day began. For texts such as «Сегодня», which would outlive their day. */
export const useToday = (): number => addDays(useNow(), 0).getTime()
