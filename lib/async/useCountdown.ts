import { useEffect, useState } from 'react'

/** Whole seconds until the end of a wait that `start` begins anew; 0 when none is running. */
export function useCountdown(): { secondsLeft: number; start: (ms: number) => void } {
  const [{ endsAt, now }, setTimes] = useState({ endsAt: 0, now: 0 })

  useEffect(() => {
    if (endsAt === 0) return
    const tick = setInterval(() => {
      const now = Date.now()
      setTimes({ endsAt, now })
      if (now >= endsAt) clearInterval(tick)
    }, 1000)
    return () => clearInterval(tick)
  }, [endsAt])

  return {
    secondsLeft: Math.max(0, Math.ceil((endsAt - now) / 1000)),
    start: ms => {
      const now = Date.now()
      setTimes({ endsAt: now + ms, now })
    },
  }
}
