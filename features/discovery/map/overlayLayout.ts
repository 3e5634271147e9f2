/** Where the things that float over the map stand. Tops count from the safe area's. */
import { LIST_COL_W, SIDE_NAV_W, type useLayout } from '@/ui/screen/layout'

import { submittedTop } from './sheet/sheetHeights'

export const SEARCH_BAR_TOP = 8
export const SEARCH_BAR_H = 56
export const BELOW_SEARCH_BAR = SEARCH_BAR_TOP + SEARCH_BAR_H + 8
export const SEARCH_HERE_TOP = 124
export const MAP_LOCATE_TOP = 128
export const CONTROL_SIZE = 44

/** The docked sheet of a wide window, with the gap at its right. */
export const DOCK_W = LIST_COL_W + 16

const besideDock = (columnW = LIST_COL_W): number => columnW + 44

export interface ClearPart {
  width: number
  height: number
  /** Halfway between the search bar and what lies beneath. */
  middleY: number
  /** How much of the map's right edge is covered. */
  coveredW: number
}

/** What is left of the map beside the sheet while that shows places. */
export function clearPart({ wide, width, height }: ReturnType<typeof useLayout>, safeTop: number): ClearPart {
  const coveredW = wide ? besideDock() : 0
  const bottom = wide ? height : submittedTop(height)
  return {
    width: width - coveredW - (wide ? SIDE_NAV_W : 0),
    height,
    middleY: (safeTop + BELOW_SEARCH_BAR + bottom) / 2,
    coveredW,
  }
}

/** Of the search bar and the segments. On a wide window they end before the docked sheet. */
export const barEdges = (wide: boolean) => ({ left: 20, right: wide ? besideDock() : 20 })

export const locatePos = (safeTop: number, wide: boolean, columnW?: number) => ({
  top: safeTop + MAP_LOCATE_TOP,
  right: wide ? besideDock(columnW) : 12,
})

export function compassPos(safeTop: number, wide: boolean, columnW?: number) {
  const { top, right } = locatePos(safeTop, wide, columnW)
  return { top, right: right + CONTROL_SIZE + 10 }
}
