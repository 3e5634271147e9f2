/** Whose a drag on the sheet is, and where the sheet goes when it is let go. These run on the UI thread. */

/** A drag that begins this near the top edge is always the sheet's. */
const GRABBER_ZONE = 44
const DECIDED_AFTER = 8
/** Points a second. */
const FLING_SPEED = 900
const THROWN_UP_SPEED = -300
const HIDES_BEYOND = 0.45

export interface DragStart {
  /** From the sheet's top edge. */
  fingerY: number
  /** How far the sheet was pushed down. */
  sheetY: number
  listAtTop: boolean
}

export type DragOwner = 'undecided' | 'sheet' | 'list'

export function dragOwner({ fingerY, sheetY, listAtTop }: DragStart, travelY: number): DragOwner {
  'worklet'
  if (Math.abs(travelY) < DECIDED_AFTER) return 'undecided'
  const isSheets = fingerY <= GRABBER_ZONE || (travelY > 0 ? listAtTop : sheetY > 0)
  return isSheets ? 'sheet' : 'list'
}

export function hidesOnRelease(
  sheetY: number,
  sheetTravel: number,
  { velocityX, velocityY }: { velocityX: number; velocityY: number },
): boolean {
  'worklet'
  const isFlung = velocityY > FLING_SPEED && velocityY > Math.abs(velocityX)
  return isFlung || (sheetY > sheetTravel * HIDES_BEYOND && velocityY > THROWN_UP_SPEED)
}
