/** How high the sheet stands, and how much of it its lists may take. */

/** What stays in view of a sheet that was pushed away. */
export const SHEET_PEEK = 66
/** The room under the places of a search, which their list may take. */
export const RESTING_PAD = 24

const ROW_H = 69
const ROWS_AT_REST = 3
/** The sheet's edge and its grabber. */
const CHROME = 41
/** At rest the sheet shows this much more of the map than with search results. */
const RESTING_GAP = 52
const MIN_SEARCH_LIST_H = 160
/** So much of a row has to show at the end of a list for the user to see that there is more. */
const HINTING_PART = 0.3

/** The sheet's top while it shows the places of a submitted search. */
export const submittedTop = (windowH: number): number => Math.round((windowH / 3) * 0.7)

interface SearchRoom {
  sheetH: number
  pickBarH: number
  searching: boolean
}

const searchListHeight = ({ sheetH, pickBarH, searching }: SearchRoom): number =>
  Math.max(MIN_SEARCH_LIST_H, sheetH - CHROME - RESTING_PAD - (searching ? pickBarH : 0))

/** `freeH` is the height above the tab bar or the keyboard; 0 until it is measured. */
export function listHeights(room: SearchRoom & { windowH: number; freeH: number }) {
  const { windowH, freeH } = room
  const underSubmittedTop = freeH - submittedTop(windowH) - CHROME
  return {
    /** Of a list in a sheet whose top is fixed. */
    listHeight: searchListHeight(room),
    restingListMax: freeH > 0 ? Math.max(ROW_H, underSubmittedTop - RESTING_GAP) : ROWS_AT_REST * ROW_H,
    resultsListMax: Math.round(windowH * 0.65),
    submittedListMax: freeH > 0 ? Math.max(ROW_H, underSubmittedTop - RESTING_PAD) : undefined,
  }
}

export type ListHeights = ReturnType<typeof listHeights>

interface PlaceListRoom {
  avail: number
  headerH: number
  /** 0 until a row is measured. */
  rowH: number
  /** The most that may be added. */
  grow: number
  visibleMax?: number
}

/** A list that ends just between two rows looks complete: it grows to show the beginning of the next. */
export function cappedPlaceListHeight({ avail, headerH, rowH, grow, visibleMax }: PlaceListRoom): number {
  const lacking = rowH > 0 ? HINTING_PART * rowH - ((avail - headerH) % rowH) : 0
  const height = avail + Math.max(0, Math.min(lacking, grow))
  return visibleMax ? Math.min(height, visibleMax) : height
}
