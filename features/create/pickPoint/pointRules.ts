import type { Coordinates } from '@/lib/records'

/** About ten centimetres: a map stops that far beside the point it was sent to. */
const DRIFT_DEGREES = 0.000001

export const isSamePoint = (a: Coordinates, b: Coordinates): boolean =>
  Math.abs(a.lat - b.lat) < DRIFT_DEGREES && Math.abs(a.lng - b.lng) < DRIFT_DEGREES
