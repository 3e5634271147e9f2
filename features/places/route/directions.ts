/** The ways to travel, and the link that hands a trip to a maps app. */
import { plainDegrees, type RouteMode } from '@/lib/geo/geometry'
import type { Coordinates } from '@/lib/records'

export const UNNAMED_PLACE = 'Место встречи'

export const TRAVEL_WAYS: readonly { mode: RouteMode; label: string }[] = [
  { mode: 'walking', label: 'Пешком' },
  { mode: 'transit', label: 'Транспорт' },
  { mode: 'driving', label: 'Авто' },
  { mode: 'bicycling', label: 'Вело' },
]

export function directionsLink(mode: RouteMode, point: Coordinates | null, name?: string): string {
  const destination = point
    ? `${plainDegrees(point.lat)},${plainDegrees(point.lng)}`
    : encodeURIComponent(name || UNNAMED_PLACE.toLowerCase())
  return `https://www.google.com/maps/dir/?api=1&destination=${destination}&travelmode=${mode}`
}
