/** The small decisions of the live map. */
import type { Session } from '@/lib/account/session'
import type { MeetingPhase } from '@/lib/activities/phases'
import { ApiError } from '@/lib/client/api'
import { problemMessage } from '@/lib/client/problems'
import { HOUR_MS } from '@/lib/durations'
import { distanceMeters, isOnGlobe, type MapRegion, regionAt } from '@/lib/geo/geometry'
import { looksLikeStreetAddress } from '@/lib/places/api'
import type { Activity, Coordinates, IsoTime, LivePosition, PersonBasics } from '@/lib/records'
import { formatDistance, toMs } from '@/lib/text/format'

export const liveMapPolling = (isAppActive: boolean, isFocused: boolean, status: Session['status']): boolean =>
  isAppActive && isFocused && status === 'signedIn'

// ───────────── A failed poll ─────────────

export interface PollError {
  text: string
  /** The map shows the last that has arrived. */
  offline: boolean
  retry: boolean
  kind?: 'tracking-off'
}

const NOT_UPDATED = 'Не удалось обновить карту.'

const lastKnown = (reason: string): PollError => ({
  text: `${reason} — на карте последнее, что успело дойти.`,
  offline: true,
  retry: true,
})

const final = (text: string): PollError => ({ text, offline: false, retry: false })

/** Null for a request that was only cancelled. */
export function pollError(error: unknown): PollError | null {
  if (!(error instanceof ApiError) || error.code === 'BAD_ANSWER') return { ...final(NOT_UPDATED), retry: true }
  if (error.code === 'CANCELED') return null
  if (error.code === 'NETWORK') return lastKnown(error.message)
  if (error.status === 401) return final('Сессия истекла — войдите заново, чтобы видеть карту.')
  if (error.status >= 500) return lastKnown('Сервер не отвечает')
  const refusal = final(problemMessage(error).trim() || NOT_UPDATED)
  return error.code === 'TRACKING_DISABLED' ? { ...refusal, kind: 'tracking-off' } : refusal
}

// ───────────── The place and the frame ─────────────

export interface Venue extends Coordinates {
  place: string
  /** False for a district or a park: a pin would claim more than is known. */
  pinned: boolean
}

export const venuePinned = (place: string, placeId?: string | null): boolean =>
  !!placeId || looksLikeStreetAddress(place)

export function venueOf({ lat, lng, place, placeId }: Activity): Venue | undefined {
  const text = place ?? ''
  return isOnGlobe({ lat, lng }) ? { lat, lng, place: text, pinned: venuePinned(text, placeId) } : undefined
}

export const CLOSE_SPAN = 0.01
const DISTRICT_SPAN = 0.12
const FRAME_MARGIN = 1.6

function extentOf(degrees: number[]): [middle: number, span: number] {
  const [least, most] = [Math.min(...degrees), Math.max(...degrees)]
  return [(least + most) / 2, Math.max((most - least) * FRAME_MARGIN, CLOSE_SPAN)]
}

export function initialFrame(points: Coordinates[], venue?: Omit<Venue, 'place'>): MapRegion | null {
  const framed = venue?.pinned ? [...points, venue] : points
  if (framed.length === 0) return venue ? regionAt(venue, DISTRICT_SPAN) : null
  const [latitude, latitudeDelta] = extentOf(framed.map(({ lat }) => lat))
  const [longitude, longitudeDelta] = extentOf(framed.map(({ lng }) => lng))
  return { latitude, longitude, latitudeDelta, longitudeDelta }
}

// ───────────── The sheet and the dock ─────────────

export type SharingRowKind = 'toggle' | 'stop' | 'none'

/** Nobody begins to share after the end, nor days before the start: the others would see their home. */
export function liveMapSharingRow(phase: MeetingPhase | undefined, isSharing: boolean): SharingRowKind {
  if (phase !== 'week' && phase !== 'after') return 'toggle'
  return isSharing ? 'stop' : 'none'
}

export const liveMapSheetEmpty = (row: SharingRowKind, peopleCount: number): boolean =>
  row === 'none' && peopleCount === 0

export const EXTEND_OFFER_MS = 2 * HOUR_MS
/** What the service adds to the end with each extension. */
export const EXTENSION_MS = 2 * HOUR_MS

export function canExtendSharing(closesAt: IsoTime | null | undefined, now: number): boolean {
  const leftMs = closesAt ? toMs(closesAt) - now : 0
  return leftMs > 0 && leftMs < EXTEND_OFFER_MS
}

export interface PersonRow {
  person: PersonBasics
  position?: LivePosition
  /** From the user. */
  distance: string | null
}

/** Those who share come first, the freshest of them ahead. */
export function peopleRows(people: PersonBasics[], positions: LivePosition[], own: Coordinates | null): PersonRow[] {
  const rows = people.map(person => {
    const position = positions.find(({ userId }) => userId === person.id)
    return { person, position, distance: own && position ? formatDistance(distanceMeters(own, position)) : null }
  })
  const ageOf = ({ position }: PersonRow) => position?.ageSeconds ?? 0
  return rows.sort((a, b) => Number(!a.position) - Number(!b.position) || ageOf(a) - ageOf(b))
}
