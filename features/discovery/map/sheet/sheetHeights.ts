/** How high the sheet stands, and how much of it its lists may take. */

/** What stays in view of a sheet that was pushed away. */
export const SHEET_PEEK = 66

const ROW_H = 69
const ROWS_AT_REST = 3
/** The sheet's edge and its grabber. */
const CHROME = 41
/** At rest the sheet shows this much more of the map than with search results. */
const RESTING_GAP = 52

/** The sheet's top while it shows what a submitted search has found. */
export const submittedTop = (windowH: number): number => Math.round((windowH / 3) * 0.7)

/**
 * Of the lists in a sheet that is as high as its content. `freeH` is the height above the tab bar or the keyboard; 0 until
 * it is measured.
 */
export const listHeights = ({ windowH, freeH }: { windowH: number; freeH: number }) => ({
  restingListMax:
    freeH > 0 ? Math.max(ROW_H, freeH - submittedTop(windowH) - CHROME - RESTING_GAP) : ROWS_AT_REST * ROW_H,
  resultsListMax: Math.round(windowH * 0.65),
})

export type ListHeights = ReturnType<typeof listHeights>
