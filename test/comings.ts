/** Sends the app away and back, and takes its network away, in tests of what happens then. */
import { AppState, type AppStateStatus, DeviceEventEmitter, NativeModules } from 'react-native'

const watchers = new Set<(state: AppStateStatus) => void>()

jest.mocked(AppState.addEventListener).mockImplementation((_event, watcher) => {
  watchers.add(watcher)
  return { remove: () => void watchers.delete(watcher) } as ReturnType<typeof AppState.addEventListener>
})

const networkState = (isConnected: boolean | null) => ({ type: 'wifi', isConnected, isInternetReachable: isConnected })
NativeModules.RNCNetInfo.getCurrentState.mockResolvedValue(networkState(true))

export function setAppState(state: AppStateStatus): void {
  AppState.currentState = state
  for (const watcher of watchers) watcher(state)
}

/** null: the phone can't tell. */
export function setConnected(isConnected: boolean | null): void {
  DeviceEventEmitter.emit('netInfo.networkStatusDidChange', networkState(isConnected))
}
