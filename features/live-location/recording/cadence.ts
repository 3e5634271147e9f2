/** How closely a way is followed: a bike ride needs every second of it, a walk to a café doesn't. */
import type { Activity } from '@/lib/records'

export type TrackingProfile = 'meet' | 'sport'

export interface Cadence {
  /** How often the platform is asked for a fix. */
  intervalMs: number
  /** A shorter step is standing still. */
  minMoveM: number
  /** The queue is sent when it is this long, or this old. */
  flushAtPoints: number
  flushEveryMs: number
}

export const CADENCES = {
  meet: { intervalMs: 15_000, minMoveM: 75, flushAtPoints: 10, flushEveryMs: 120_000 },
  sport: { intervalMs: 1000, minMoveM: 5, flushAtPoints: 250, flushEveryMs: 60_000 },
} as const satisfies Record<TrackingProfile, Cadence>

/** A phone that stands still records one point in this time. */
export const STILL_WINDOW_MS = 240_000

/** The longest that the service waits for a point of a phone that works as it should. */
export const SLOWEST_UPDATE_MS = STILL_WINDOW_MS + CADENCES.meet.flushEveryMs

export const profileOf = ({ travelMode }: Activity): TrackingProfile => (travelMode === 'bike' ? 'sport' : 'meet')
