/*
 * Pins the rounding of stays to whole minutes before hours are split off, and a summary that
 * leaves out an unmeasured average.
 */
import { dwellLabel, statsLine } from './history'

test.each([
  [null, null],
  [-5, null],
  [29, '0 мин'],
  [90, '2 мин'],
  [3600, '1 ч'],
  [5430, '1 ч 31 мин'],
])('a stay of %s seconds reads %s', (seconds, label) => expect(dwellLabel(seconds)).toBe(label))

test('without measured stays the line ends after the visits', () => {
  expect(statsLine({ people: 1, visits: 21, avgDwellSeconds: null, measuredVisits: 0 })).toBe(
    '1 человек · 21 посещение',
  )
})
