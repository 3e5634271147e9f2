import { watchResume } from '../client/network'
import { useWhileFocused } from './focus'
import { isAppActive } from './useAppActive'
import { useLatest } from './useLatest'

const LONGEST_PAUSE_MS = 60_000

/**
 * Asks again and again while the screen `isBehind` what the service holds. A weak line comes back without a word: the
 * phone has called itself connected all along. The pauses grow until `isBehind` ends, or the screen, the app or the
 * network is back: a service in trouble has to recover.
 */
export function useRetry(ask: () => unknown, isBehind: boolean): void {
  const askLatest = useLatest(ask)
  useWhileFocused(() => {
    let timer: ReturnType<typeof setTimeout>
    const wait = (pauseMs = 10_000) => {
      clearTimeout(timer)
      timer = setTimeout(() => {
        wait(Math.min(2 * pauseMs, LONGEST_PAUSE_MS))
        if (isAppActive()) askLatest()
      }, pauseMs)
    }
    wait()
    const stops = [watchResume(wait), () => clearTimeout(timer)]
    return () => stops.forEach(stop => stop())
  }, isBehind)
}
