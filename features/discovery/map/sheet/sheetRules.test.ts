/*
 * Checks the two drag rules as plain functions, with cases on either side of their thresholds.
 */
import { dragOwner, hidesOnRelease } from './dragRules'

/**
 * 45 is just past the grabber zone of 44, so direction and scroll position decide unless a case
 * says otherwise.
 */
const IN_SCROLLED_LIST = { fingerY: 45, sheetY: 0, listAtTop: false }

test.each([
  ['too short to tell', { fingerY: 10 }, 7, 'undecided'],
  ['on the grabber', { fingerY: 44 }, 8, 'sheet'],
  ['down in a scrolled list', {}, 20, 'list'],
  ['down in a list at its top', { listAtTop: true }, 20, 'sheet'],
  ['up on the open sheet', { listAtTop: true }, -20, 'list'],
  ['up on a sheet that is pushed down', { sheetY: 1 }, -20, 'sheet'],
])('a drag %s', (_name, start, travelY, owner) => {
  expect(dragOwner({ ...IN_SCROLLED_LIST, ...start }, travelY)).toBe(owner)
})

// The travel is 100, so `sheetY` reads as a percentage.
test.each([
  ['slowly, at 45 %', 45, 0, 0, false],
  ['slowly, at 46 %', 46, 0, 0, true],
  ['thrown up from far down', 90, 0, -300, false],
  ['flung down from the top', 5, 0, 901, true],
  ['flung mostly sideways', 5, -1000, 901, false],
])('a sheet let go %s', (_name, sheetY, velocityX, velocityY, hides) => {
  expect(hidesOnRelease(sheetY, 100, { velocityX, velocityY })).toBe(hides)
})
