/**
 * What live location keeps on the device: whose meeting is shared, and the points that wait to be sent. It also knows
 * at once of a stop and of a sign-out, whatever the database makes of them.
 */
import { onDeviceWipe } from '@/lib/account/deviceWipe'
import { createQueue } from '@/lib/async/inOrder'
import type { IsoTime } from '@/lib/records'
import { locationTables } from '@/lib/storage/locationTables'
import type { LocationState, LocationTables } from '@/lib/storage/locationTypes'

import type { TrackingProfile } from './cadence'
import type { AcceptedPoint } from './fixes'

// ───────────── The tables ─────────────

const inOrder = createQueue()
let session = new AbortController()
let isWipeDue = false

/** Aborts when the present user's data is wiped. Work that began for them sends and starts nothing after that. */
export const sessionSignal = (): AbortSignal => session.signal

/** Calls take effect in the order in which they were made; those from before a wipe take none. */
export function withTables<T>(work: (tables: LocationTables) => Promise<T>): Promise<T> {
  const signal = sessionSignal()
  return inOrder(async () => {
    if (signal.aborted) throw new Error('The session has ended')
    if (isWipeDue) {
      await locationTables.clear()
      isWipeDue = false
    }
    return work(locationTables)
  })
}

/** Until the tables are empty nothing is read from them, so no point is sent in the name of the next user. */
export function wipeTables(): void {
  lastStop = ++period
  session.abort()
  session = new AbortController()
  isWipeDue = true
  withTables(async () => {}).catch(() => {})
}

// The device's wipe empties them too, but a write under way could land after it, and it may fail.
onDeviceWipe(wipeTables)

export const readState = (): Promise<LocationState> => withTables(tables => tables.readState())

export const writeState = (values: Record<string, string>): Promise<void> =>
  withTables(tables => tables.writeState(values))

/** For what only informs: a failure is dropped. */
export const noteState = (key: string, value: string | number): Promise<void> =>
  writeState({ [key]: String(value) }).catch(() => {})

/** A stored time, be it milliseconds or a date's text. */
export function stateTime(value: string | undefined): number | null {
  const ms = Number.isNaN(Number(value)) ? Date.parse(value ?? '') : Number(value)
  return ms > 0 && Number.isFinite(ms) ? ms : null
}

export const queuedCount = async (): Promise<number> => (await withTables(tables => tables.measureQueue())).count

// ───────────── The shared meeting ─────────────

export interface SharedActivity {
  id: string
  profile: TrackingProfile
  title: string | null
  closesAt: IsoTime | null
}

/** Raised by every start, stop and wipe. */
let period = 0
/** The period that the last stop or wipe began. */
let lastStop = 0
/** The stop that the database has not taken yet. */
let unfinishedStop: number | undefined

/** Gives the question whether sharing was neither started nor stopped since this call. */
export function watchPeriod(): () => boolean {
  const begun = period
  return () => begun === period
}

/** Gives the question whether a stop or a wipe has come since this call. */
export function watchStops(): () => boolean {
  const begun = period
  return () => lastStop > begun
}

export const isStopUnfinished = (): boolean => unfinishedStop !== undefined

/** What belongs to one sharing: the next must not take it over. */
const OF_ONE_SHARING = ['activity_id', 'closes_at', 'last_point']

export async function setActiveActivity({ id, profile, title, closesAt }: SharedActivity): Promise<void> {
  period += 1
  const formerStop = unfinishedStop
  await withTables(async tables => {
    await tables.deleteState([...OF_ONE_SHARING, 'activity_title'])
    await tables.writeState({
      activity_id: id,
      profile,
      ...(title && { activity_title: title }),
      ...(closesAt && { closes_at: closesAt }),
    })
  })
  if (unfinishedStop === formerStop) unfinishedStop = undefined
}

/** From this call on no meeting is active for this process, also when it rejects. */
export async function clearActiveActivity(): Promise<void> {
  const stop = ++period
  lastStop = unfinishedStop = stop
  await withTables(tables => tables.deleteState(OF_ONE_SHARING))
  if (unfinishedStop === stop) unfinishedStop = undefined
}

const profileIn = ({ profile }: LocationState): TrackingProfile => (profile === 'sport' ? 'sport' : 'meet')

export async function getActiveActivity(): Promise<SharedActivity | null> {
  const state = await readState()
  const { activity_id: id, activity_title: title = null, closes_at: closesAt = null } = state
  return id && !isStopUnfinished() ? { id, profile: profileIn(state), title, closesAt } : null
}

export const windowClosed = ({ closesAt }: SharedActivity): boolean =>
  Date.now() > (stateTime(closesAt ?? undefined) ?? Infinity)

/** Of the present sharing, else of the last one. */
export const recordProfile = (): Promise<TrackingProfile> => readState().then(profileIn, () => 'meet')

export const trackingClosesAt = async (): Promise<IsoTime | null> =>
  (await getActiveActivity().catch(() => null))?.closesAt ?? null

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
