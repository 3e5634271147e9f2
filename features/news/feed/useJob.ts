import { useState } from 'react'

import { watchSession } from '@/lib/account/deviceWipe'
import { notifyFailure } from '@/lib/client/problems'

/** Slow work behind a button: whether it runs, and the toast of its failure. A session that has ended is told nothing. */
export function useJob(failureTitle: string): [running: boolean, run: (work: () => Promise<void>) => Promise<void>] {
  const [running, setRunning] = useState(false)
  const run = (work: () => Promise<void>) => {
    const isSameSession = watchSession()
    setRunning(true)
    return work()
      .catch(error => (isSameSession() ? notifyFailure(failureTitle, error) : undefined))
      .finally(() => setRunning(false))
  }
  return [running, run]
}
