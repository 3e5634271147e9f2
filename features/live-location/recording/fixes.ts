/** Which fixes are worth keeping: not the vague ones, not those of a phone that stands still, and no jumps. */
import type { Fix } from '@/lib/device/location/trackingTypes'
import { distanceMeters } from '@/lib/geo/geometry'
import type { Coordinates } from '@/lib/records'
import type { QueuedPoint } from '@/lib/storage/locationTypes'

import { type Cadence, STILL_WINDOW_MS } from './cadence'

const MAX_ACCURACY_M = 500
const MAX_SPEED_MS = 50

export interface AcceptedPoint extends Coordinates {
  at: number
}

type Point = Omit<QueuedPoint, 'id' | 'activityId'>
type Flaw = 'accuracy' | 'still' | 'speed'

/**
 * An implausible speed or a negative heading becomes null, and the fix itself stays.
 */
const pointOf = ({ coords: { latitude, longitude, accuracy, speed, heading }, timestamp }: Fix): Point => ({
  lat: latitude,
  lng: longitude,
  accuracyM: accuracy ?? null,
  speedMs: speed != null && speed >= 0 && speed <= MAX_SPEED_MS ? speed : null,
  headingDeg: heading != null && heading >= 0 ? heading : null,
  recordedAt: Math.round(timestamp),
})

function flawOf(point: Point, last: AcceptedPoint | null, { minMoveM }: Cadence): Flaw | null {
  // Unknown accuracy counts as 0: the fix passes the limit and only has to move by minMoveM.
  const accuracyM = point.accuracyM ?? 0
  if (accuracyM > MAX_ACCURACY_M) return 'accuracy'
  if (!last) return null
  const gapMs = point.recordedAt - last.at
  // Past the window neither distance nor speed is checked, so a resting phone still gets a point
  // now and then.
  if (gapMs >= STILL_WINDOW_MS) return null
  const meters = distanceMeters(last, point)
  // A move smaller than the fix's own accuracy may be mere noise: 120 m at an accuracy of 130 m is
  // still.
  if (meters < Math.max(minMoveM, accuracyM)) return 'still'
  // 1000 m in 10 s is 100 m/s, a jump. A gap of zero or less gives no usable speed and is let
  // through.
  return gapMs > 0 && meters / (gapMs / 1000) > MAX_SPEED_MS ? 'speed' : null
}

/** Each fix is measured against the last accepted one, which may be of the same batch. */
export function judgeFixes(fixes: Fix[], last: AcceptedPoint | null, cadence: Cadence) {
  const accepted: Point[] = []
  const dropped: Record<Flaw, number> = { accuracy: 0, still: 0, speed: 0 }
  for (const point of fixes.map(pointOf)) {
    const flaw = flawOf(point, last, cadence)
    if (flaw) dropped[flaw] += 1
    else {
      accepted.push(point)
      // Dropped fixes don't move the reference, so small steps add up until they count.
      last = { lat: point.lat, lng: point.lng, at: point.recordedAt }
    }
  }
  return { accepted, dropped, last }
}
