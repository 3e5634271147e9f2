import type { MapRegion } from '@/lib/geo/geometry'

/** The width of the whole world at zoom 0; each level doubles it. */
const WORLD_PX = 512

/** The greatest zoom at which a view shows the whole region. */
export function zoomToFit(region: MapRegion, view: { width: number; height: number }): number {
  // Away from the equator the map stretches degrees of latitude.
  const stretch = 1 / Math.cos((region.latitude * Math.PI) / 180)
  const pxPerDegree = Math.min(view.width / region.longitudeDelta, view.height / (region.latitudeDelta * stretch))
  return Math.log2((pxPerDegree * 360) / WORLD_PX)
}
