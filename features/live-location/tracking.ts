/**
 * Switches live location on and off on this device, and keeps it running in between. The service hears of a start from
 * the screens. From the moment of a stop no point is recorded, whatever fails afterwards.
 */
import { getActivity } from '@/lib/activities/api'
import { singleFlight } from '@/lib/async/singleFlight'
import { isAppActive } from '@/lib/async/useAppActive'
import { withinTime } from '@/lib/async/waiting'
import { isGoneOrClosed } from '@/lib/client/api'
import { askForPrecisePosition, hasPositionSource } from '@/lib/device/location/updates'
import { locationServicesEnabled } from '@/lib/geo/location'
import type { SharingAnswer } from '@/lib/location/api'
import type { Activity } from '@/lib/records'

import { CADENCES, type TrackingProfile } from './recording/cadence'
import { bump, resetStats } from './recording/counters'
import { askForPermissions, type MissingPermission } from './recording/permissions'
import {
  clearActiveActivity,
  getActiveActivity,
  isStopUnfinished,
  setActiveActivity,
  type SharedActivity,
  watchPeriod,
  watchStops,
  windowClosed,
} from './recording/sharedActivity'
import { noteState, wipeTables } from './recording/tables'
import { areUpdatesHealthy, areUpdatesRunning, startUpdates, stopUpdates } from './recording/updates'
import { drainQueue } from './recording/upload'
import { isStartUnderWay, withdraw } from './recording/visibility'

const LAST_UPLOAD_MS = 2500

/** A refusal comes at once, a position may take long. */
const REFUSAL_MS = 2000

/** "no-source": the phone lacks what positions come from. */
export type TrackingStartResult =
  'started' | 'services-off' | MissingPermission | 'need-precise' | 'no-source' | 'failed'

let flushTimer: ReturnType<typeof setInterval> | undefined

/** Sends what waits in the queue. Answers how many points the service took; rejects when the database fails. */
export const flushQueue = (): Promise<number> => drainQueue(endRefused)

function halt(): Promise<void> {
  clearInterval(flushTimer)
  return stopUpdates()
}

/** Starts the updates and the uploads for the meeting that is stored as the active one. */
async function follow({ profile, title }: SharedActivity): Promise<boolean> {
  const cadence = CADENCES[profile]
  if (!(await startUpdates(title, cadence))) return false
  clearInterval(flushTimer)
  flushTimer = setInterval(() => flushQueue().catch(() => {}), cadence.flushEveryMs)

  // A stop that came meanwhile has found nothing to stop yet.
  if (await getActiveActivity().catch(() => null)) return true
  await halt()
  return false
}

/**
 * Takes the place of the meeting that was shared, whose points are still sent. `answer` is the service's, null while it
 * has not heard. Rejects when the database fails.
 */
export async function startTracking(
  id: string,
  title: string | null,
  profile: TrackingProfile,
  answer: SharingAnswer | null,
  isWanted = () => true,
): Promise<TrackingStartResult> {
  const isCalledOff = watchStops()
  if (!(await locationServicesEnabled())) return 'services-off'
  const missing = await askForPermissions()
  if (missing) return missing
  if (!(await askForPrecisePosition())) return 'need-precise'
  if (!(await withinTime(hasPositionSource(), REFUSAL_MS, true))) return 'no-source'
  await resetStats()
  // The position may have taken a while.
  if (isCalledOff() || !isWanted()) return 'failed'

  const activity = { id, title, profile, closesAt: answer?.closesAt ?? null, announcedAt: answer && Date.now() }
  let isStarted = false
  try {
    await setActiveActivity(activity)
    isStarted = await follow(activity)
  } finally {
    if (!isStarted) await Promise.allSettled([clearActiveActivity(), halt()])
  }
  return isStarted ? 'started' : 'failed'
}

/** Rejects when the database fails, but only after the updates were stopped. */
export const stopTracking = (): Promise<void> => endTracking(flushQueue)

/** Where the meeting takes no points any more. A last upload would be refused, too, or wait for the very same. */
async function endRefused(): Promise<void> {
  await endTracking()
  // Points are also refused for a clock that is far behind: the service still shows the user then.
  withdraw().catch(() => {})
}

async function endTracking(lastUpload?: () => Promise<unknown>): Promise<void> {
  clearInterval(flushTimer)
  const clearing = clearActiveActivity()
  const isLatest = watchPeriod()
  // The updates go last: their service keeps the app alive for the upload.
  await withinTime(Promise.allSettled([clearing, lastUpload?.()]), LAST_UPLOAD_MS, null)
  // After a later start they are that one's; a later stop sees to them itself.
  if (isLatest()) await halt()
  await clearing
}

/** Stops without a last upload, and keeps nothing. */
export function dropTracking(): void {
  wipeTables()
  void halt()
}

/**
 * Ends a sharing whose time is over, and restarts updates that have stalled; answers whether it restarted them.
 * The title is for a sharing that began without one.
 */
export const reconcileTracking = singleFlight(async (title?: string): Promise<boolean> => {
  const isSamePeriod = watchPeriod()
  const active = await getActiveActivity().catch(() => null)
  if (!isSamePeriod()) return false
  if (active ? windowClosed(active) : isStopUnfinished()) {
    await stopTracking().catch(() => {})
    return false
  }
  // Android starts no service from the background.
  if (!active || !isAppActive()) return false

  if (!active.title && title) await noteState('activity_title', title)
  if ((await areUpdatesHealthy(CADENCES[active.profile])) || !isSamePeriod()) return false
  const isRestarted = await follow({ ...active, title: active.title ?? title ?? null })
  if (isSamePeriod()) await bump(isRestarted ? 'stat_restarts' : 'stat_restart_failed')
  return isRestarted
})

const takesPositions = ({ trackingEnabled, status, myMembershipStatus }: Activity): boolean =>
  !!trackingEnabled && status !== 'cancelled' && myMembershipStatus !== 'left'

/**
 * Stops when the meeting's record says that it takes no positions of the user any more. A phone that lies still would
 * not be told, for it sends no points. Never fails.
 */
export async function stopWhereEnded(): Promise<void> {
  const isSamePeriod = watchPeriod()
  const active = await getActiveActivity().catch(() => null)
  if (!active) return
  const isEnded = await getActivity(active.id).then(activity => !takesPositions(activity), isGoneOrClosed)
  // A start under way takes its place by itself, and would be called off.
  if (isEnded && isSamePeriod() && !isStartUnderWay()) await endRefused().catch(() => {})
}

/** Whether the position is being recorded; with an id, whether for that meeting. */
export const isTracking = async (id?: string): Promise<boolean> =>
  (await areUpdatesRunning()) && (id === undefined || (await getActiveActivity())?.id === id)

const withdrawWhereDue = singleFlight(() => withdraw())

/** For the start of a session, and each return to the app or of the network. Never fails. */
export async function catchUpTracking(): Promise<void> {
  // A stop that is finished only now makes a withdrawal due.
  await Promise.allSettled([flushQueue(), reconcileTracking().finally(withdrawWhereDue), stopWhereEnded()])
}
