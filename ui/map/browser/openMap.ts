/** The only module that loads maplibre-gl, a megabyte of script: import it when a map is shown. */
import { Map as LibreMap } from 'maplibre-gl'

import { DEFAULT_COORDS } from '@/lib/geo/location'

import type { Theme } from '../../theme'
import type { SurfaceProps } from '../mapTypes'
import { cameraOf } from './camera'
import { layGround, PLAIN_GROUND } from './ground'

const CITY_ZOOM = 10

interface Options extends Pick<SurfaceProps, 'initialRegion' | 'gestures'> {
  scheme: Theme['scheme']
}

/** Throws in a browser without WebGL. */
export function openMap(container: HTMLElement, { initialRegion, gestures, scheme }: Options): LibreMap {
  const turns = gestures === 'all'
  const map = new LibreMap({
    container,
    style: PLAIN_GROUND,
    // A camera that was never set jumps to the style's own when that loads, cutting the first move short.
    center: DEFAULT_COORDS,
    zoom: CITY_ZOOM,
    interactive: gestures !== 'none',
    dragRotate: turns,
    touchPitch: turns,
    boxZoom: false,
    maxZoom: 19,
    // It would shrink the map whenever its screen is hidden under another.
    trackResize: false,
    attributionControl: false,
    locale: { 'Map.Title': 'Карта' },
  })
  if (!turns) {
    map.touchZoomRotate.disableRotation()
    map.keyboard.disableRotation()
  }
  if (gestures !== 'none') {
    // Screen readers keep the arrow keys to themselves elsewhere.
    map.getCanvas().role = 'application'
    map.getCanvas().ariaDescription = 'Стрелки двигают карту, плюс и минус меняют масштаб'
  }
  // All we need of the library's style sheet, which would otherwise be loaded with the first screen.
  Object.assign(map.getCanvas().style, { display: 'block', outlineOffset: '-2px' })
  Object.assign(map.getCanvasContainer().style, { cursor: 'grab', touchAction: 'none', userSelect: 'none' })

  layGround(map, scheme)
  if (initialRegion) cameraOf(map).moveTo(initialRegion)
  return map
}
