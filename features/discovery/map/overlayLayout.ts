/** Where the things that float over the map stand. Tops count from the safe area's. */
import { LIST_COL_W } from '@/ui/screen/layout'

export const SEARCH_BAR_TOP = 8
export const SEARCH_BAR_H = 56
export const BELOW_SEARCH_BAR = SEARCH_BAR_TOP + SEARCH_BAR_H + 8
export const SEARCH_HERE_TOP = 124
export const MAP_LOCATE_TOP = 128
export const CONTROL_SIZE = 44

const besideDock = (columnW = LIST_COL_W): number => columnW + 44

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
