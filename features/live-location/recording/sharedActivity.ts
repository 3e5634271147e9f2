/** The meeting whose people see the user, as the device's database keeps it. A stop counts at once, stored or not. */
import { withdrawalKey } from '@/lib/location/sharing'
import type { IsoTime } from '@/lib/records'
import type { LocationState, LocationTables } from '@/lib/storage/locationTypes'

import type { TrackingProfile } from './cadence'
import type { AcceptedPoint } from './fixes'
import { readState, sessionSignal, stateTime, withTables, writeState } from './tables'

export interface SharedActivity {
  id: string
  profile: TrackingProfile
  title: string | null
  closesAt: IsoTime | null
  /** When the service learned of it: it refuses older points. Null after a start offline: nobody sees the user yet. */
  announcedAt: number | null
}

/** Counts the starts and stops: what began before the latest of them must write nothing more. */
let period = 0
/** `period` as the last stop has left it. */
let lastStop = 0
/** `period` as the tables know it. */
let stored = 0

/** For slow work. The answered function says whether no start, stop or sign-out has come since. */
export function watchPeriod(): () => boolean {
  const begun = period
  const session = sessionSignal()
  return () => begun === period && !session.aborted
}

/** For a slow start. The answered function says whether a stop or a sign-out has come since. */
export function watchStops(): () => boolean {
  const begun = period
  const session = sessionSignal()
  return () => lastStop > begun || session.aborted
}

/** The tables still name a meeting. */
export const isStopUnfinished = (): boolean => lastStop > stored

/** Deleted with each sharing: the next one would take it for its own. */
const OF_ONE_SHARING = ['activity_id', 'activity_title', 'closes_at', 'announced_at', 'last_point']

/** Notes that the service is still to hear of it: until then the others see the user at the last position. */
async function endSharing(tables: LocationTables): Promise<void> {
  const { activity_id: id } = await tables.readState()
  if (id) await tables.writeState({ [withdrawalKey(id)]: String(Date.now()) })
  await tables.deleteState(OF_ONE_SHARING)
}

export async function setActiveActivity(activity: SharedActivity): Promise<void> {
  const { id, profile, title, closesAt, announcedAt } = activity
  const start = ++period
  await withTables(async tables => {
    await endSharing(tables)
    await tables.writeState({
      activity_id: id,
      profile,
      ...(title && { activity_title: title }),
      ...(closesAt && { closes_at: closesAt }),
      ...(announcedAt && { announced_at: String(announcedAt) }),
    })
  })
  stored = start
}

/** For this process no meeting is shared from this call on, even if the database fails and it rejects. */
export async function clearActiveActivity(): Promise<void> {
  const stop = ++period
  lastStop = stop
  await withTables(endSharing)
  stored = stop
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

/** Has the next position recorded even if the phone has not moved. */
export const forgetAcceptedPoint = (): Promise<void> => withTables(tables => tables.deleteState(['last_point']))

/** The service refuses what was recorded before, so the position has to be recorded again. */
export async function rememberAnnouncement(closesAt?: IsoTime | null): Promise<void> {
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
