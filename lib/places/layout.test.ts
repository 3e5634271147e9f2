/*
 * Checks the least scroll that shows a block with its margins, and how link data fills in for
 * missing details.
 */
import { placeKnown, scrollTargetForBlock } from './layout'

// With a margin of 16, 700 + 100 + 16 − 600 gives 216; a height of 569 needs 601, so the top wins.
test.each([
  ['below the view', { blockY: 700, blockH: 100 }, 216],
  ['taller than the view', { blockY: 700, blockH: 569 }, 684],
  ['above the view', { blockY: 100, blockH: 100, scrollY: 300 }, 84],
  ['at the very top', { blockY: 10, blockH: 100, scrollY: 300 }, 0],
  ['in view', { blockY: 100, blockH: 100 }, null],
  ['before the first layout', { blockY: 700, blockH: 100, viewH: 0 }, null],
])('scrolls to a block %s', (_name, scroll, target) => {
  expect(scrollTargetForBlock({ viewH: 600, scrollY: 0, margin: 16, ...scroll })).toBe(target)
})

test('a place is known by its details or by its link', () => {
  // The empty name yields to the link's, while 0 counts as a real coordinate.
  const details = { id: 'cafe', name: '', lat: 0, lng: 0 }
  expect(placeKnown(details, 'Кафе')).toBe(true)
  expect(placeKnown(null, 'Кафе', 55, 37)).toBe(true)
  expect(placeKnown(null, ' ', 55, 37)).toBe(false)
  expect(placeKnown(null, 'Кафе', NaN, 37)).toBe(false)
})
