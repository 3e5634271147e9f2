import { type MapRegion, shownWidth } from '@/lib/geo/geometry'

/** The width of the whole world at zoom 0; each level doubles it. */
const WORLD_PX = 512

/** The greatest zoom at which a view shows the whole region. */
export const zoomToFit = (region: MapRegion, view: { width: number; height: number }): number =>
  Math.log2((view.width * 360) / shownWidth(region, view) / WORLD_PX)
