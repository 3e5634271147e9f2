import { useWhileFocused } from './focus'
import { isAppActive, watchAppState } from './useAppActive'
import { useLatest } from './useLatest'

/**
 * Calls `ask` while the screen has the focus and the app is in the foreground: at once, and then every `everyMs`.
 * Without a pace it rests. For data that is simply shown, `useLoad` has `everyMs`.
 */
export function usePoll(ask: () => unknown, everyMs: number | undefined): void {
  const askLatest = useLatest(ask)
  useWhileFocused(
    () => {
      let timer: ReturnType<typeof setInterval> | undefined
      const follow = () => {
        clearInterval(timer)
        if (!isAppActive()) return
        askLatest()
        timer = setInterval(askLatest, everyMs)
      }
      follow()
      const stopWatching = watchAppState(follow)
      return () => {
        stopWatching()
        clearInterval(timer)
      }
    },
    everyMs !== undefined,
    String(everyMs),
  )
}
