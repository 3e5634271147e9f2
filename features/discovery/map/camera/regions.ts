/** Which part of the world the map shows on each occasion, and when two such regions differ. */
import {
  cameraLatForFraction,
  distanceMeters,
  type MapRegion,
  METERS_PER_DEGREE,
  pointOf,
  regionAround,
  shownWidth,
} from '@/lib/geo/geometry'
import type { Coordinates, Place } from '@/lib/records'

import type { ClearPart } from '../overlayLayout'
import type { WindowSize } from '../pins/pinLayout'

/** The width of the first view. */
export const NEARBY_SPAN_M = 6000
/** The part of the map's height above an aimed point: the sheet covers the middle. */
export const FOCUS_AT = 0.31

const FOCUS_SPAN_DEGREES = 0.006
const CLOSEST_SPAN_DEGREES = 0.002
export const SEARCH_AGAIN_FROM_M = 300

export const metersApart = (a: MapRegion, b: MapRegion): number => distanceMeters(pointOf(a), pointOf(b))

/** What the map has to show for the middle of a region to lie in the middle of the part that is clear. */
export function inClearPart(region: MapRegion, { width, height, coveredW }: ClearPart): MapRegion {
  const mapW = width + coveredW
  const longitudeDelta = shownWidth(region, { width: mapW, height })
  return { ...region, longitude: region.longitude + (longitudeDelta * coveredW) / mapW / 2, longitudeDelta }
}

export const nearbyRegion = (center: Coordinates, window: WindowSize, spanM = NEARBY_SPAN_M): MapRegion =>
  regionAround(center, spanM, window, FOCUS_AT)

export const focusRegion = ({ lat, lng }: Coordinates): MapRegion => ({
  latitude: cameraLatForFraction(lat, FOCUS_SPAN_DEGREES, FOCUS_AT),
  longitude: lng,
  latitudeDelta: FOCUS_SPAN_DEGREES,
  // A square would be fitted to a phone's width, and the point would sink to the sheet's edge.
  longitudeDelta: FOCUS_SPAN_DEGREES / 3,
})

/** A view that is no square shows more than the closest span. */
export const isClosest = ({ latitudeDelta, longitudeDelta }: MapRegion): boolean =>
  Math.min(latitudeDelta, longitudeDelta) < 1.1 * CLOSEST_SPAN_DEGREES

export const zoomedInto = ({ lat, lng }: Coordinates, from: MapRegion): MapRegion => ({
  latitude: lat,
  longitude: lng,
  latitudeDelta: Math.max(from.latitudeDelta / 4, CLOSEST_SPAN_DEGREES),
  longitudeDelta: Math.max(from.longitudeDelta / 4, CLOSEST_SPAN_DEGREES),
})

/** Wide enough to show the nearest of the places, with the anchor in the middle of the part that is clear. */
export function placesRegion(places: Place[], anchor: Coordinates, clear: ClearPart): MapRegion {
  const nearestM = Math.min(...places.map(place => place.distanceMeters ?? distanceMeters(anchor, place)))
  const spanM = Math.max(NEARBY_SPAN_M, 2.4 * nearestM)
  return regionAround(anchor, spanM, clear, clear.middleY / clear.height)
}

/** Where the map was aimed, and the point that this was for. */
export interface Framing {
  anchor: Coordinates
  /** What the clear part of the map is to show around that point. */
  around: (anchor: Coordinates, clear: ClearPart) => MapRegion
  /** Loads the meetings there. */
  searchIn?: (region: MapRegion) => void
  region: MapRegion
  /** Of the part that was clear. */
  width: number
}

/** Nobody has moved the map since. */
export const isFramed = (shown: MapRegion, framing?: Framing): framing is Framing =>
  framing !== undefined && metersApart(framing.region, shown) < SEARCH_AGAIN_FROM_M

/** By more than half a step: above a tab bar the map shows a little more than it was sent to. */
export const isZoomed = (from: MapRegion, to: MapRegion): boolean =>
  Math.abs(Math.log2(to.longitudeDelta / from.longitudeDelta)) > 0.5

/** An aim lifts its point above the sheet: in the middle of the map the search would look beneath that. */
export const searchCenter = (shown: MapRegion, framing?: Framing): Coordinates =>
  isFramed(shown, framing) ? framing.anchor : pointOf(shown)

/** A camera at rest still trembles in the last digits. */
export const sameRegion = (a: MapRegion | null, b: MapRegion): boolean =>
  a !== null &&
  metersApart(a, b) < 1 &&
  Math.abs(a.latitudeDelta - b.latitudeDelta) / Math.max(a.latitudeDelta, 1e-9) < 0.001

/** The centre has moved by more than half of what is seen from north to south. */
export const hasLeft = (searched: MapRegion, shown: MapRegion): boolean =>
  metersApart(searched, shown) > Math.max(SEARCH_AGAIN_FROM_M, (shown.latitudeDelta * METERS_PER_DEGREE) / 2)
