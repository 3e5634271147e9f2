/** Leaves nothing of a user on the device when their session ends. */
import { cancelScheduledNotifications, dismissShownNotifications } from '../device/background/notifications'
import { forgetLocationChoice } from '../geo/locationChoice'
import { clearAppBadge } from '../push/appBadge'
import { wipeLocalData } from '../storage/cache'
import { clearMediaCache, clearSignedMedia } from '../storage/mediaCache'

/** What goes on while the app is closed, in the order in which it is stopped. */
const BACKGROUND_WORK = ['tracking', 'geofences'] as const

type BackgroundWork = (typeof BACKGROUND_WORK)[number]
type Stop = () => Promise<void>

const stops = new Map<BackgroundWork, Stop>()
const forgetters = new Set<() => void>()
let wipes = 0

/**
 * Background work says here how it is stopped, where its task is defined. It outlives the process, and modules run on
 * first use: the app's entry must import that module.
 */
export const onStopBackgroundWork = (work: BackgroundWork, stop: Stop): void => {
  stops.set(work, stop)
}

/** Never fails. Has no time limit of its own. */
export async function stopBackgroundWork(): Promise<void> {
  for (const work of BACKGROUND_WORK) {
    try {
      await stops.get(work)?.()
    } catch {}
  }
}

/**
 * A module that holds something of the user's in memory says here, at its top level, how it lets go; one that never ran
 * holds nothing. `forget` is called just before the stored data goes, and the module stores nothing of them after it.
 * A component takes its word back with the returned function.
 */
export function onDeviceWipe(forget: () => void): () => void {
  forgetters.add(forget)
  return () => forgetters.delete(forget)
}

/** Gives the question to ask before storing or sending after a wait: is this still the same user's device? */
export function watchSession(): () => boolean {
  const wipesBefore = wipes
  return () => wipes === wipesBefore
}

/** Never fails. The session token is left to the caller. */
export async function wipeDevice(): Promise<void> {
  wipes += 1
  for (const forget of forgetters) {
    try {
      forget()
    } catch {}
  }
  await wipeLocalData()
  forgetLocationChoice()
  clearSignedMedia()
  await clearMediaCache()
  await cancelScheduledNotifications().catch(() => {})
  await dismissShownNotifications().catch(() => {})
  await clearAppBadge()
}
