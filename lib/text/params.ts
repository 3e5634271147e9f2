/** Reads the parameters of the app's addresses, which anybody may have written. */
import { isOnGlobe } from '../geo/geometry'
import type { Coordinates } from '../records'

/** A parameter of an address as a text. One that stands there twice comes as a list, and counts as missing. */
export const textParam = (value: unknown): string | undefined => (typeof value === 'string' ? value : undefined)

const degreesOf = (text: unknown): number => (typeof text === 'string' && text.trim() ? Number(text) : NaN)

/** The point that an address names, if it names a whole one. */
export function pointParam(lat: unknown, lng: unknown): Coordinates | null {
  const point = { lat: degreesOf(lat), lng: degreesOf(lng) }
  return isOnGlobe(point) ? point : null
}
