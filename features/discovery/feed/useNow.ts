import { useCallback, useEffect, useState } from 'react'

import { useRefetchOnResume } from '@/lib/client/network'

const MINUTE_MS = 60_000
const SECOND_MS = 1000

/** The present moment, renewed just after each full minute and when the app is back. */
export function useNow(): number {
  const [now, setNow] = useState(Date.now)
  const renew = useCallback(() => setNow(Date.now()), [])

  useEffect(() => {
    const timer = setTimeout(renew, MINUTE_MS - (now % MINUTE_MS) + SECOND_MS)
    return () => clearTimeout(timer)
  }, [now, renew])
  useRefetchOnResume(renew)
  return now
}
