import { useSyncExternalStore } from 'react'
import { AppState } from 'react-native'

export const isAppActive = (): boolean => AppState.currentState === 'active'

function watchAppState(onChange: () => void): () => void {
  const subscription = AppState.addEventListener('change', onChange)
  return () => subscription.remove()
}

/** Whether the app is in the foreground. */
export const useAppActive = (): boolean => useSyncExternalStore(watchAppState, isAppActive)
