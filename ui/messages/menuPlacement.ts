/** Where the parts of a message's menu stand in the window. */

/** In window coordinates. */
export interface Anchor {
  x: number
  y: number
  width: number
  height: number
}

export const BAR_HEIGHT = 46
/** That of its six reactions. */
const BAR_WIDTH = 254
export const CARD_WIDTH = 232
export const CARD_PADDING = 6
export const ROW_HEIGHT = 48
/** Kept free along the window's edges. */
const MARGIN = 12
const GAP = 8

interface Menu {
  anchor: Anchor | null
  mine?: boolean
  rows: number
}

/** The bar's place is kept also when no bar is drawn. `lit` is the message's. */
export function placeMenu({ anchor, mine, rows }: Menu, window: { width: number; height: number }) {
  // A phone that is turned under an open menu may leave the message's old place outside.
  const isInside = !!anchor && anchor.y < window.height
  const { x, y, width, height } = isInside
    ? anchor
    : { x: window.width / 2 - 40, y: window.height / 2 - 20, width: 80, height: 40 }

  const isBarAbove = y - GAP - BAR_HEIGHT >= MARGIN
  const barTop = isBarAbove ? y - GAP - BAR_HEIGHT : y + height + GAP
  const groupTop = isBarAbove ? barTop : y
  const groupBottom = isBarAbove ? y + height : barTop + BAR_HEIGHT

  const cardHeight = rows * ROW_HEIGHT + 2 * CARD_PADDING
  const fitsBelow = groupBottom + GAP + cardHeight < window.height - MARGIN
  const cardTop = fitsBelow ? groupBottom + GAP : Math.max(MARGIN, groupTop - GAP - cardHeight)
  // Beside a tall message the card may have no room but the bar's.
  const isBarCovered = !fitsBelow && barTop < cardTop + cardHeight
  const freeBarTop = isBarCovered ? cardTop + cardHeight + GAP : barTop

  // On a wide window a message can stand far from the edge.
  const besideMessage = (fromEdge: number) =>
    Math.max(MARGIN, Math.min(fromEdge - GAP, window.width - MARGIN - BAR_WIDTH))

  return {
    bar: {
      top: Math.min(window.height - MARGIN - BAR_HEIGHT, freeBarTop),
      ...(mine ? { right: besideMessage(window.width - x - width) } : { left: besideMessage(x) }),
    },
    card: {
      top: cardTop,
      left: Math.max(MARGIN, mine ? Math.min(window.width - MARGIN, x + width) - CARD_WIDTH : x),
    },
    lit: { left: x, top: y, width, height },
  }
}
