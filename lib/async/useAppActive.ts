import { useSyncExternalStore } from 'react'
import { AppState } from 'react-native'

export const isAppActive = (): boolean => AppState.currentState === 'active'

export function watchAppState(onChange: () => void): () => void {
  const subscription = AppState.addEventListener('change', onChange)
  return () => subscription.remove()
}

/** Whether the app is in the foreground. */
export const useAppActive = (): boolean => useSyncExternalStore(watchAppState, isAppActive)

/** Settles once the app is in the foreground. */
export const untilAppActive = (): Promise<void> =>
  new Promise(resolve => {
    if (isAppActive()) return resolve()
    const stopWatching = watchAppState(() => {
      if (!isAppActive()) return
      stopWatching()
      resolve()
    })
  })
