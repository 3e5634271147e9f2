import { useEffect, useState } from 'react'
import { AppState } from 'react-native'

import { useWhileFocused } from './focus'
import { useLatest } from './useLatest'

export const isActive = (): boolean => AppState.currentState !== 'background' && AppState.currentState !== 'inactive'

/**
 * Calls `ask` while the screen has the focus and the app is in the foreground: at once, and then every `everyMs`.
 * Without a pace it rests. For data that is simply shown, `useLoad` has `everyMs`.
 */
export function usePoll(ask: () => unknown, everyMs: number | undefined): void {
  const askLatest = useLatest(ask)
  const [isFocused, setIsFocused] = useState(false)
  useWhileFocused(() => {
    setIsFocused(true)
    return () => setIsFocused(false)
  }, everyMs !== undefined)

  useEffect(() => {
    if (!isFocused || everyMs === undefined) return
    let timer: ReturnType<typeof setInterval> | undefined
    const follow = () => {
      clearInterval(timer)
      if (!isActive()) return
      askLatest()
      timer = setInterval(askLatest, everyMs)
    }
    follow()
    const appState = AppState.addEventListener('change', follow)
    return () => {
      appState.remove()
      clearInterval(timer)
    }
  }, [isFocused, everyMs, askLatest])
}
