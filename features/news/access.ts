/** Whether the user has news. While they have, the player is kept in step with their other devices. */
import { AppState } from 'react-native'

import { onDeviceWipe, watchSession } from '@/lib/account/deviceWipe'
import { isAppActive } from '@/lib/async/useAppActive'

import { fetchNewsAudio, getNewsAccess, listenSync } from './api'
import { getNewsAudio } from './player/playback'
import { setNewsListenSync, setNewsUrlResolver } from './player/remote'
import { syncListens } from './player/sync'

const SYNC_EVERY_MS = 30_000

/** The service's last answer. */
let enabled = false

// No way leads to the player but through `newsEnabled`, so this has run before anything is played.
setNewsUrlResolver(fetchNewsAudio)
setNewsListenSync(listenSync)
onDeviceWipe(() => (enabled = false))

/** A question that fails leaves the syncing as it was. */
export async function newsEnabled(): Promise<boolean> {
  const isSameSession = watchSession()
  const answer = await getNewsAccess()
  if (!isSameSession()) return false
  enabled = answer
  if (enabled) void syncListens()
  return enabled
}

/** Syncs at each return to the foreground, and now and then while nothing plays, until the returned function is called. */
export function keepListensInStep(): () => void {
  const appState = AppState.addEventListener('change', state => {
    if (enabled && state === 'active') void syncListens()
  })
  const timer = setInterval(() => {
    if (enabled && isAppActive() && !getNewsAudio().playing) void syncListens()
  }, SYNC_EVERY_MS)
  return () => {
    appState.remove()
    clearInterval(timer)
  }
}
