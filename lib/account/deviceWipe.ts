/** Leaves nothing of a user on the device when their session ends. */
import { syncAppBadge } from '../push/appBadge'
import { wipeLocalData } from '../storage/cache'
import { forgetLocationChoice } from '../geo/locationChoice'
import { clearMediaCache, clearSignedMedia } from '../storage/mediaCache'

/** What goes on while the app is closed, in the order in which it is stopped. */
const BACKGROUND_WORK = ['tracking', 'geofences'] as const

type BackgroundWork = (typeof BACKGROUND_WORK)[number]
type Stop = () => Promise<void>

const stops = new Map<BackgroundWork, Stop>()

/** Background work says here how it is stopped, as soon as its task is defined. */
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

/** Never fails. The session token is left to the caller. */
export async function wipeDevice(): Promise<void> {
  await wipeLocalData()
  forgetLocationChoice()
  clearSignedMedia()
  await clearMediaCache()
  await syncAppBadge(0)
}
