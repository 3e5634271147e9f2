/**
 * Keeps pins from covering each other: meetings merge into clusters, places give up their name plates.
 * Positions are points from the window's top left corner.
 */
import type { MapRegion } from '@/lib/geo/geometry'
import type { Coordinates, MapMarker, Place } from '@/lib/records'

/** The box within which meeting pins merge. */
export const ACT_PIN_W = 90
export const ACT_PIN_H = 34

export const PLACE_BADGE = 24
/** How far the plate is tucked under the badge. */
export const PLACE_BADGE_OVERLAP = 7
export const PLACE_PLATE_WIDTH = 120
export const PLACE_LABEL_W = PLACE_BADGE - PLACE_BADGE_OVERLAP + PLACE_PLATE_WIDTH
export const PLACE_LABEL_H = 38
export const PLACE_PINS_MAX = 60

export interface WindowSize {
  width: number
  height: number
}

export interface ActivityPin {
  /** The first of the merged markers, whose position the pin keeps. */
  marker: MapMarker
  count: number
}

interface PlacePin {
  place: Place
  labelled: boolean
}

interface Spot {
  x: number
  y: number
}

const project = ({ lat, lng }: Coordinates, region: MapRegion, { width, height }: WindowSize): Spot => ({
  x: ((lng - region.longitude) / region.longitudeDelta + 0.5) * width,
  y: ((region.latitude - lat) / region.latitudeDelta + 0.5) * height,
})

/** More rows than the globe has at the closest zoom. */
const GRID_ROWS = 2 ** 26
const AROUND = [-1, 0, 1].flatMap(column => [-1, 0, 1].map(row => column * GRID_ROWS + row))

const cellOf = ({ x, y }: Spot): number => Math.floor(x / ACT_PIN_W) * GRID_ROWS + Math.floor(y / ACT_PIN_H)

const overlap = (a: Spot, b: Spot): boolean => Math.abs(a.x - b.x) < ACT_PIN_W && Math.abs(a.y - b.y) < ACT_PIN_H

/** Each marker joins the earliest pin that it would overlap, or becomes a pin. */
export function spreadActivityPins(markers: MapMarker[], region: MapRegion | null, window: WindowSize): ActivityPin[] {
  if (!region) return markers.map(marker => ({ marker, count: marker.count ?? 1 }))

  const pins: ActivityPin[] = []
  // A cell is as large as a pin, so it holds one at most, and only those of the nine cells around can be near.
  const grid = new Map<number, { spot: Spot; index: number }>()
  for (const marker of markers) {
    const spot = project(marker, region, window)
    const cell = cellOf(spot)
    let index = pins.length
    for (const step of AROUND) {
      const other = grid.get(cell + step)
      if (other && overlap(other.spot, spot)) index = Math.min(index, other.index)
    }
    if (index === pins.length) {
      grid.set(cell, { spot, index })
      pins.push({ marker, count: 0 })
    }
    pins[index]!.count += marker.count ?? 1
  }
  return pins
}

interface Box {
  left: number
  right: number
  top: number
  bottom: number
}

/** Begins at the badge's left edge, level with the point. */
function boxAt({ x, y }: Spot, width: number, height: number): Box {
  const left = x - PLACE_BADGE / 2
  return { left, right: left + width, top: y - height / 2, bottom: y + height / 2 }
}

const areClear = (a: Box, b: Box): boolean =>
  a.right <= b.left || b.right <= a.left || a.bottom <= b.top || b.bottom <= a.top

const isInSight = ({ x, y }: Spot, { width, height }: WindowSize): boolean =>
  x >= -PLACE_LABEL_W && x <= width + PLACE_LABEL_W && y >= -PLACE_LABEL_H && y <= height + PLACE_LABEL_H

/** The places in sight. One gets its plate if that covers neither an earlier plate nor any other badge. */
export function spreadPlacePins(places: Place[], region: MapRegion | null, window: WindowSize): PlacePin[] {
  if (!region) return places.slice(0, PLACE_PINS_MAX).map(place => ({ place, labelled: true }))

  const kept = places
    .map(place => ({ place, spot: project(place, region, window) }))
    .filter(({ spot }) => isInSight(spot, window))
    .slice(0, PLACE_PINS_MAX)
  const taken = kept.map(({ spot }) => boxAt(spot, PLACE_BADGE, PLACE_BADGE))
  return kept.map(({ place, spot }, own) => {
    const label = boxAt(spot, PLACE_LABEL_W, PLACE_LABEL_H)
    const labelled = taken.every((box, index) => index === own || areClear(label, box))
    if (labelled) taken[own] = label
    return { place, labelled }
  })
}
