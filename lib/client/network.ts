/** Whether there is a network, and the app's coming back: to the foreground, and to the network. */
import NetInfo, { type NetInfoState } from '@react-native-community/netinfo'
import { useEffect, useState } from 'react'
import { AppState } from 'react-native'

// Only the connection itself is asked for: no pings to find out how far it reaches. Configuring drops every listener
// that came before, and modules run on first use, so no other module may touch NetInfo.
NetInfo.configure({ reachabilityShouldRun: () => false })

/** The one rule for reading the phone's network state: an undetermined connection counts as online. */
export const isOffline = ({ isConnected }: Pick<NetInfoState, 'isConnected'>): boolean => isConnected === false

/** By what the phone has said last. A read that fails says nothing of the network. */
export const isOfflineNow = (): Promise<boolean> => NetInfo.fetch().then(isOffline, () => false)

/** Online until the first report says otherwise. */
export function useOffline(): boolean {
  const [offline, setOffline] = useState(false)
  useEffect(() => NetInfo.addEventListener(state => setOffline(isOffline(state))), [])
  return offline
}

/** Calls back on each return of the app to the foreground, until the returned function is called. */
export function onForeground(listener: () => void): () => void {
  let last = AppState.currentState
  const subscription = AppState.addEventListener('change', state => {
    const wasAway = last === 'inactive' || last === 'background'
    last = state
    if (wasAway && state === 'active') listener()
  })
  return () => subscription.remove()
}

/** Calls back on each return of the network, until the returned function is called. */
export function onNetworkReturn(listener: () => void): () => void {
  let wasOffline = false
  return NetInfo.addEventListener(state => {
    const returned = wasOffline && !isOffline(state)
    wasOffline = isOffline(state)
    if (returned) listener()
  })
}

/** Calls back when the app or the network comes back, until the returned function is called. */
export function watchResume(listener: () => void): () => void {
  const stopWatching = [onForeground(listener), onNetworkReturn(listener)]
  return () => stopWatching.forEach(stop => stop())
}

/** Lets a screen load its data again when the app or the network comes back. */
export function useRefetchOnResume(refetch: (() => unknown) | undefined): void {
  useEffect(() => (refetch ? watchResume(refetch) : undefined), [refetch])
}
