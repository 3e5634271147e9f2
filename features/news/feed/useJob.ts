import { watchSession } from '@/lib/account/deviceWipe'
import { useBusy } from '@/lib/async/useBusy'
import { notifyFailure } from '@/lib/client/problems'

/**
 * Slow work behind a button: whether it runs, and the toast of its failure, by its title unless the work has other
 * words for it. A session that has ended is told nothing.
 */
export function useJob(
  failure: string | ((error: unknown) => void),
): [running: boolean, run: (work: () => Promise<void>) => Promise<void>] {
  const [running, whileRunning] = useBusy()
  const tell = typeof failure === 'string' ? (error: unknown) => notifyFailure(failure, error) : failure
  const run = (work: () => Promise<void>) => {
    const isSameSession = watchSession()
    return whileRunning(work).catch(error => (isSameSession() ? tell(error) : undefined))
  }
  return [running, run]
}
