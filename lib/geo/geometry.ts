/** Arithmetic of points on the globe and on the map: distances, map regions, typed coordinates, travel times. */
import type { Coordinates } from '../records'

const EARTH_DIAMETER_M = 12_742_000
/** Of latitude, and of longitude at the equator. */
export const METERS_PER_DEGREE = 111_320

/** How much longer a way is than the straight line. */
const DETOUR = 1.3
const SPEED_KMH = { walking: 4.8, transit: 17, driving: 25, bicycling: 14 } as const

export type RouteMode = keyof typeof SPEED_KMH

/** Centre and spans in degrees, as the map view takes them. */
export interface MapRegion {
  latitude: number
  longitude: number
  latitudeDelta: number
  longitudeDelta: number
}

const radians = (degrees: number): number => (degrees * Math.PI) / 180

/** The great-circle distance in whole metres. */
export function distanceMeters(from: Coordinates, to: Coordinates): number {
  const across = Math.sin(radians(to.lat - from.lat) / 2) ** 2
  const along = Math.sin(radians(to.lng - from.lng) / 2) ** 2
  const a = across + Math.cos(radians(from.lat)) * Math.cos(radians(to.lat)) * along
  // Rounding can lift points on opposite sides of the globe just above 1, which has no arcsine.
  return Math.round(EARTH_DIAMETER_M * Math.asin(Math.sqrt(Math.min(a, 1))))
}

/** False also for what is no number at all. */
export const isOnGlobe = ({ lat, lng }: Coordinates): boolean =>
  Number.isFinite(lat) && Number.isFinite(lng) && Math.abs(lat) <= 90 && Math.abs(lng) <= 180

/** The point that lies so many metres away in a direction, in degrees from the north. Good for short ways. */
export const pointAway = (from: Coordinates, meters: number, heading: number): Coordinates => ({
  lat: from.lat + (meters * Math.cos(radians(heading))) / METERS_PER_DEGREE,
  lng: from.lng + (meters * Math.sin(radians(heading))) / (METERS_PER_DEGREE * Math.cos(radians(from.lat))),
})

/** Of a region, its middle. */
export const pointOf = ({ latitude, longitude }: Pick<MapRegion, 'latitude' | 'longitude'>): Coordinates => ({
  lat: latitude,
  lng: longitude,
})

/** The region around a point that spans the same degrees both ways. */
export const regionAt = ({ lat, lng }: Coordinates, spanDegrees: number): MapRegion => ({
  latitude: lat,
  longitude: lng,
  latitudeDelta: spanDegrees,
  longitudeDelta: spanDegrees,
})

/** Where the camera must look for a point to be drawn at a fraction of the map's height, counted from the top. */
export const cameraLatForFraction = (lat: number, latitudeDelta: number, fraction: number): number =>
  lat - (0.5 - fraction) * latitudeDelta

/** The region that is `spanMeters` wide and shows the point at a fraction of the view's height from the top. */
export function regionAround(
  point: Coordinates,
  spanMeters: number,
  view: { width: number; height: number },
  fraction = 0.5,
): MapRegion {
  const latitudeDelta = (spanMeters * view.height) / view.width / METERS_PER_DEGREE
  return {
    latitude: cameraLatForFraction(point.lat, latitudeDelta, fraction),
    longitude: point.lng,
    latitudeDelta,
    longitudeDelta: spanMeters / (METERS_PER_DEGREE * Math.cos(radians(point.lat))),
  }
}

/** How many degrees of longitude a view shows that is zoomed in as far as the whole region fits. */
export const shownWidth = (region: MapRegion, view: { width: number; height: number }): number =>
  // Away from the equator the map stretches degrees of latitude.
  Math.max(
    region.longitudeDelta,
    (region.latitudeDelta * view.width) / view.height / Math.cos(radians(region.latitude)),
  )

/** To a centimetre, and never with an exponent, as `String` writes the smallest numbers. */
export const plainDegrees = (degrees: number): string => degrees.toFixed(7).replace(/\.?0+$/, '')

/** Names a point that has no address: 55.75580, 37.61730 */
export const coordinatesText = ({ lat, lng }: Coordinates): string => `${lat.toFixed(5)}, ${lng.toFixed(5)}`

const DEGREES = /^[+-]?\d{1,3}(\.\d+)?$/

function readPoint([lat = '', lng = '', ...more]: string[]): Coordinates | null {
  if (more.length > 0 || !DEGREES.test(lat) || !DEGREES.test(lng)) return null
  const point = { lat: Number(lat), lng: Number(lng) }
  return isOnGlobe(point) ? point : null
}

/** Reads "55.7558, 37.6173", "55.7558 37.6173" and "55,7558 37,6173". */
export function parseCoords(text: string): Coordinates | null {
  const typed = text.trim()
  const bySpace = typed.split(/\s+/).map(part => part.replace(',', '.'))
  const byComma = typed.split(',').map(part => part.trim())
  return readPoint(bySpace) ?? readPoint(byComma)
}

/** Whole minutes for a way whose ends lie this far apart in a straight line; at least 1. */
export const routeMinutes = (straightMeters: number, mode: RouteMode): number =>
  Math.max(1, Math.round(((straightMeters * DETOUR) / 1000 / SPEED_KMH[mode]) * 60))
