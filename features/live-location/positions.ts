/** How often the shared positions are asked for, and how far each can be trusted. */
import { SECOND_MS } from '@/lib/durations'
import type { LivePosition } from '@/lib/records'

import { SLOWEST_UPDATE_MS } from './recording/cadence'

export const LIVE_POLL_MS = 15_000
export const LIVE_STALE_AFTER_S = Math.round((SLOWEST_UPDATE_MS + LIVE_POLL_MS) / 1000)
export const LIVE_UNCERTAIN_ABOVE_M = 40

export interface PositionsAnswer {
  positions: LivePosition[]
  /** When it came. */
  at: number
}

/** The positions grow older with their answer: the next one may take long, and the phone may have slept. */
export const positionsAt = (now: number, { positions, at }: PositionsAnswer): LivePosition[] =>
  positions.map(position => ({
    ...position,
    // The service may leave out a 0.
    ageSeconds: (position.ageSeconds ?? 0) + Math.max(0, now - at) / SECOND_MS,
  }))

export const isStale = ({ ageSeconds }: LivePosition): boolean => ageSeconds > LIVE_STALE_AFTER_S

/** The radius of the circle in which the person is somewhere; null when the point itself is good enough. */
export const uncertaintyM = ({ accuracyM }: LivePosition): number | null =>
  accuracyM != null && accuracyM > LIVE_UNCERTAIN_ABOVE_M ? accuracyM : null
