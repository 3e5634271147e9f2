/** Whose meeting is being shared. A stop holds at once, whatever the database makes of it. */
import type { IsoTime } from '@/lib/records'
import type { LocationState, LocationTables } from '@/lib/storage/locationTypes'

import type { TrackingProfile } from './cadence'
import type { AcceptedPoint } from './fixes'
import { readState, sessionSignal, stateTime, withTables, writeState } from './tables'
import { withdrawalKey } from './visibility'

export interface SharedActivity {
  id: string
  profile: TrackingProfile
  title: string | null
  closesAt: IsoTime | null
  /** When the service heard of it: it takes no older points. Null for a start without a network, seen by nobody. */
  announcedAt: number | null
}

/** Raised by every start and stop. */
let period = 0
/** The period that the last stop began. */
let lastStop = 0
/** The stop that the database has not taken yet. */
let unfinishedStop: number | undefined

/** Gives the question whether sharing was neither started nor stopped since this call, nor the user signed out. */
export function watchPeriod(): () => boolean {
  const begun = period
  const session = sessionSignal()
  return () => begun === period && !session.aborted
}

/** Gives the question whether a stop or a sign-out has come since this call. */
export function watchStops(): () => boolean {
  const begun = period
  const session = sessionSignal()
  return () => lastStop > begun || session.aborted
}

export const isStopUnfinished = (): boolean => unfinishedStop !== undefined

/** What belongs to one sharing: the next must not take it over. */
const OF_ONE_SHARING = ['activity_id', 'closes_at', 'announced_at', 'last_point']

/** Until the service has heard of the end, the others see the user where it came. */
async function endSharing(tables: LocationTables): Promise<void> {
  const { activity_id: id } = await tables.readState()
  if (id) await tables.writeState({ [withdrawalKey(id)]: String(Date.now()) })
  await tables.deleteState(OF_ONE_SHARING)
}

export async function setActiveActivity(activity: SharedActivity): Promise<void> {
  const { id, profile, title, closesAt, announcedAt } = activity
  period += 1
  const formerStop = unfinishedStop
  await withTables(async tables => {
    // A tab that took this start for one left behind has withdrawn it: the first upload announces it anew.
    const isWithdrawn = !(await tables.readState())[withdrawalKey(id)]
    await endSharing(tables)
    await tables.deleteState(['activity_title', withdrawalKey(id)])
    await tables.writeState({
      activity_id: id,
      profile,
      ...(title && { activity_title: title }),
      ...(closesAt && { closes_at: closesAt }),
      ...(announcedAt && !isWithdrawn && { announced_at: String(announcedAt) }),
    })
  })
  if (unfinishedStop === formerStop) unfinishedStop = undefined
}

/** From this call on no meeting is active for this process, also when it rejects. */
export async function clearActiveActivity(): Promise<void> {
  const stop = ++period
  lastStop = unfinishedStop = stop
  await withTables(endSharing)
  if (unfinishedStop === stop) unfinishedStop = undefined
}

const profileIn = ({ profile }: LocationState): TrackingProfile => (profile === 'sport' ? 'sport' : 'meet')

export async function getActiveActivity(): Promise<SharedActivity | null> {
  const state = await readState()
  const { activity_id: id, activity_title: title = null, closes_at: closesAt = null } = state
  if (!id || isStopUnfinished()) return null
  return { id, profile: profileIn(state), title, closesAt, announcedAt: stateTime(state.announced_at) }
}

export const windowClosed = ({ closesAt }: SharedActivity): boolean =>
  Date.now() > (stateTime(closesAt ?? undefined) ?? Infinity)

/** Of the present sharing, else of the last one. */
export const recordProfile = (): Promise<TrackingProfile> => readState().then(profileIn, () => 'meet')

/** The next fix counts, also where the phone stands still. */
export const forgetAcceptedPoint = (): Promise<void> => withTables(tables => tables.deleteState(['last_point']))

/** What was recorded so far comes too early for the service. */
export async function rememberAnnouncement(closesAt: IsoTime | null): Promise<void> {
  await writeState({ announced_at: String(Date.now()), ...(closesAt && { closes_at: closesAt }) })
  await forgetAcceptedPoint()
}

export const rememberClosesAt = (closesAt: IsoTime): Promise<void> => writeState({ closes_at: closesAt })

export async function lastAcceptedPoint(): Promise<AcceptedPoint | null> {
  const { last_point: json = 'null' } = await readState()
  try {
    return JSON.parse(json) as AcceptedPoint | null
  } catch {
    return null
  }
}

export const rememberAcceptedPoint = (point: AcceptedPoint): Promise<void> =>
  writeState({ last_point: JSON.stringify(point) })
