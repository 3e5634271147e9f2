/** The browser's map thinks in a centre and a zoom, the app in regions. */
import type { Map as LibreMap } from 'maplibre-gl'

import { type MapRegion, pointOf } from '@/lib/geo/geometry'

import type { MapCamera } from '../mapTypes'
import { zoomToFit } from './zoom'

const NORTH_UP = { bearing: 0, pitch: 0 }

export const cameraOf = (map: LibreMap): MapCamera => ({
  // The size of the canvas holds also while the screen is hidden under another.
  moveTo: (region, duration = 0) =>
    map.easeTo({ center: pointOf(region), zoom: zoomToFit(region, map.transform), duration, ...NORTH_UP }),
  faceNorth: duration => map.easeTo({ duration, ...NORTH_UP }),
})

export function regionOf(map: LibreMap): MapRegion {
  const { lat, lng } = map.getCenter().wrap()
  const bounds = map.getBounds()
  return {
    latitude: lat,
    longitude: lng,
    latitudeDelta: bounds.getNorth() - bounds.getSouth(),
    longitudeDelta: bounds.getEast() - bounds.getWest(),
  }
}
