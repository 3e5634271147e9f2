import { useWhileFocused } from './focus'
import { isActive } from './usePoll'

const TRY_AGAIN_MS = 10_000

/**
 * Asks again and again while the screen `isBehind` what the service holds. A weak line comes back without a word: the
 * phone has called itself connected all along.
 */
export function useRetry(ask: () => unknown, isBehind: boolean): void {
  useWhileFocused(() => {
    const timer = setInterval(() => void (isActive() && ask()), TRY_AGAIN_MS)
    return () => clearInterval(timer)
  }, isBehind)
}
