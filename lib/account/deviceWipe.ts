/** Leaves nothing of a user on the device for the next one. */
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
 * Registers how background work is stopped. Belongs beside its task, in a module that the app's entry imports: the work
 * outlives the process, and another module might not have run when the user signs out.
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
 * Registers how a module forgets what it holds of the user in memory; call it at the module's top level. `forget` runs
 * just before the stored data is deleted: after it, nothing of this user may be stored. A component ends the
 * registration with the returned function.
 */
export function onDeviceWipe(forget: () => void): () => void {
  forgetters.add(forget)
  return () => forgetters.delete(forget)
}

/** For work that waits. Before it stores or sends, the answered function says whether the same user is signed in. */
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
