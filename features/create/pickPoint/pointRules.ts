import { isOnGlobe } from '@/lib/geo/geometry'
import type { Coordinates } from '@/lib/records'

/** About ten centimetres: a map stops that far beside the point it was sent to. */
const DRIFT_DEGREES = 0.000001

const degreesOf = (text: unknown): number => (typeof text === 'string' && text.trim() ? Number(text) : NaN)

/** The point that an address names, if it names a whole one. */
export function startPointOf(lat: unknown, lng: unknown): Coordinates | null {
  const point = { lat: degreesOf(lat), lng: degreesOf(lng) }
  return isOnGlobe(point) ? point : null
}

export const isSamePoint = (a: Coordinates, b: Coordinates): boolean =>
  Math.abs(a.lat - b.lat) < DRIFT_DEGREES && Math.abs(a.lng - b.lng) < DRIFT_DEGREES

export const coordinatesText = ({ lat, lng }: Coordinates): string => `${lat.toFixed(5)}, ${lng.toFixed(5)}`
