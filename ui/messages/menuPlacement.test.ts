/*
 * Checks the menu's arithmetic on a 390 by 800 window with nothing rendered. Three rows make a
 * card 3 * 48 + 12 = 156 high.
 */
import { placeMenu } from './menuPlacement'

const WINDOW = { width: 390, height: 800 }
const at = (y: number, x = 16) => ({ x, y, width: 200, height: 40 })

// The first two rows sit on either side of the limit: 66 - 8 - 46 = 12 still keeps the margin, 65
// leaves 11, so the bar goes to 65 + 40 + 8 = 113.
test.each([
  ['has the bar above it and the card below', at(66), 12, 114],
  ['close to the top has both below it', at(65), 113, 167],
  ['close to the bottom has both above it', at(700), 646, 482],
  ['taller than the window keeps both inside', { ...at(-50), height: 900 }, 742, 12],
  ['with no room for the card has the bar under the card', { ...at(100), height: 600 }, 176, 12],
  ['that was not measured counts as the middle', null, 326, 428],
  ['that lies outside since a turn does so, too', at(800), 326, 428],
])('a message that %s', (_name, anchor, barTop, cardTop) => {
  const { bar, card } = placeMenu({ anchor, mine: false, rows: 3 }, WINDOW)
  expect([bar.top, card.top]).toEqual([barTop, cardTop])
})

// A card of mine ends where its message ends, as in 150 + 200 - 232 = 118, but stays 12 from both
// edges of the window.
test.each([
  [false, 0, 12],
  [true, 150, 118],
  [true, 190, 146],
  [true, 16, 12],
])('the card of mine: %s at x %i starts at %i', (mine, x, left) => {
  expect(placeMenu({ anchor: at(300, x), mine, rows: 3 }, WINDOW).card.left).toBe(left)
})

test.each([
  ['on a phone at the edge', 390, at(300), { left: 12 }],
  ['on a wide window beside the message', 1280, at(300, 646), { left: 638 }],
  ['never past the other edge', 390, null, { left: 124 }],
  ['on a phone at the other edge for mine', 390, at(300, 174), { right: 12 }],
  ['on a wide window beside mine, too', 1280, at(300, 882), { right: 190 }],
])('the bar stands %s', (_name, width, anchor, place) => {
  const mine = 'right' in place
  expect(placeMenu({ anchor, mine, rows: 3 }, { ...WINDOW, width }).bar).toMatchObject(place)
})
