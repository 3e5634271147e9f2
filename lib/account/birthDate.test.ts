import { isoToMasked, maskDate, toIsoDate } from './birthDate'

test.each([
  ['1', '1'],
  ['150', '15-0'],
  ['15.03.1990', '15-03-1990'],
  ['15-03-19901', '15-03-1990'],
  ['abc', ''],
])('%s is shown as %j while typing', (typed, shown) => {
  expect(maskDate(typed)).toBe(shown)
})

test.each([
  [' 05-06-1990 ', '1990-06-05'],
  ['29-02-2000', '2000-02-29'],
  ['29-02-1900', null],
  ['15-03-2990', null],
  ['31-02-2000', null],
  ['00-01-2000', null],
  ['01-13-2000', null],
  ['01-01-0050', null],
  ['1-1-2000', null],
  ['15-03-19', null],
])('the typed date %s is the day %s', (typed, day) => {
  expect(toIsoDate(typed)).toBe(day)
})

test.each([
  ['1990-06-05', '05-06-1990'],
  ['1990-06-05T21:00:00.000Z', '05-06-1990'],
  ['05.06.1990', ''],
  [null, ''],
])('the stored date %s is shown as %j', (stored, shown) => {
  expect(isoToMasked(stored)).toBe(shown)
})
