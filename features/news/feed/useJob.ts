import { watchSession } from '@/lib/account/deviceWipe'
import { useBusy } from '@/lib/async/useBusy'
import { notifyFailure } from '@/lib/client/problems'

/** Slow work behind a button: whether it runs, and the toast of its failure. A session that has ended is told nothing. */
export function useJob(failureTitle: string): [running: boolean, run: (work: () => Promise<void>) => Promise<void>] {
  const [running, whileRunning] = useBusy()
  const run = (work: () => Promise<void>) => {
    const isSameSession = watchSession()
    return whileRunning(work).catch(error => (isSameSession() ? notifyFailure(failureTitle, error) : undefined))
  }
  return [running, run]
}
