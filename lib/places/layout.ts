/** When the place page has enough to show, and how far it scrolls. */
import type { PlaceDetails } from '../records'

/** Whether the place can be named and put on the map, from its details or from the link that led here. */
export function placeKnown(
  details: PlaceDetails | null | undefined,
  name?: string | null,
  lat?: number | null,
  lng?: number | null,
): boolean {
  const knownName = details?.name || name
  return !!knownName?.trim() && Number.isFinite(details?.lat ?? lat) && Number.isFinite(details?.lng ?? lng)
}

/** The scroll offset past which the header shows the place's name. */
export const nameEdgeOf = (bodyTop: number, cardTop: number, nameBottom: number): number =>
  bodyTop + cardTop + nameBottom

interface BlockScroll {
  /** The visible height. */
  viewH: number
  scrollY: number
  /** The block's top in the content. */
  blockY: number
  blockH: number
  margin: number
}

/** Where to scroll so that a block comes into view; null when it is there already. */
export function scrollTargetForBlock({ viewH, scrollY, blockY, blockH, margin }: BlockScroll): number | null {
  if (viewH <= 0) return null
  const top = blockY - margin
  const bottom = blockY + blockH + margin
  if (bottom - top > viewH || top < scrollY) return Math.max(0, top)
  return bottom > scrollY + viewH ? bottom - viewH : null
}
