/** What lies under the markers: a faint grid at once, and the base map in its place when that can be reached. */
import type { Map as LibreMap, StyleSpecification } from 'maplibre-gl'

import { MAP_STYLE_URLS } from '@/lib/client/config'
import { watchResume } from '@/lib/client/network'

import type { Theme } from '../../theme'

const CELL_PX = 64
/** A grey that is as faint on the light ground as on the dark one. */
const GRID_RGBA = [128, 128, 128, 48]

export const PLAIN_GROUND: StyleSpecification = {
  version: 8,
  sources: {},
  layers: [{ id: 'grid', type: 'background', paint: { 'background-pattern': 'grid-cell' } }],
}

function gridCell(): ImageData {
  const cell = new ImageData(CELL_PX, CELL_PX)
  for (let step = 0; step < CELL_PX; step += 1) {
    cell.data.set(GRID_RGBA, step * 4)
    cell.data.set(GRID_RGBA, step * CELL_PX * 4)
  }
  return cell
}

export function layGround(map: LibreMap, scheme: Theme['scheme']): void {
  let isWhole = true
  const lay = () => {
    isWhole = true
    if (MAP_STYLE_URLS[scheme]) map.setStyle(PLAIN_GROUND).setStyle(MAP_STYLE_URLS[scheme])
  }
  // A base map that can't be reached is no fault: the map keeps what it has. The library never asks again by itself.
  map.on('error', () => {
    isWhole = false
  })
  map.on(
    'remove',
    // Without a network, laying it anew would only take away what is there.
    watchResume(() => isWhole || !navigator.onLine || lay()),
  )
  map.once('style.load', () => {
    map.addImage('grid-cell', gridCell())
    lay()
  })
}

/** Whom the base map asks to be named, as plain text. */
export function creditsOf(map: LibreMap): string {
  const sources = Object.keys(map.getStyle()?.sources ?? {})
  const markup = new Set(sources.map(id => map.getSource(id)?.attribution))
  return new DOMParser().parseFromString([...markup].join(' '), 'text/html').body.textContent?.trim() ?? ''
}
