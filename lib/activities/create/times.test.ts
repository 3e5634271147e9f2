/*
 * Checks the arithmetic behind the offered days and times: the default start, the quick chips, the
 * day labels, the steppers and the weekly repeats. The cases sit on the edges where a result
 * flips, such as an exact two hours' lead, a Friday, a month's end or a start at this very minute.
 * Dates are built in local time, as the code under test reads them.
 */
import { DAY_MS } from '../../durations'
import {
  DAY_PRESETS,
  dayOptionFor,
  dayOptions,
  defaultWhen,
  hoursSlotHolds,
  matchQuick,
  momentOf,
  nextDates,
  nextSameSlot,
  quickWhens,
  stepHour,
  stepMinute,
  whenLabel,
} from './times'

/** March 2025, beginning with a Saturday. */
const march = (day: number, hour = 12, minute = 0, second = 0) => new Date(2025, 2, day, hour, minute, second)

// Exactly two hours before 19:00 is still enough for tonight; one second later the start moves to
// the next day, across the month's end if need be.
test.each([
  ['17:00:00', march(3, 17), '2025-03-03'],
  ['17:00:01', march(3, 17, 0, 1), '2025-03-04'],
  ['20:00 on the last day of the month', march(31, 20), '2025-04-01'],
])('the default start at %s', (_name, now, day) => {
  expect(defaultWhen(now)).toEqual({ day, time: { h: 19, m: 0 } })
})

// On Friday the 7th, Saturday is already covered by the tomorrow chip, so the offset becomes 8
// days and gives the 15th. On Saturday at 19:00 the evening chip is zero milliseconds ahead and is
// filtered out.
test.each([
  ['Thursday', march(6), ['сегодня 19:00', 'завтра 12:00', 'сб 10:00'], march(8, 10)],
  ['Friday', march(7), ['сегодня 19:00', 'завтра 12:00', 'сб 15 мар 10:00'], march(15, 10)],
  ['Saturday at 19:00', march(8, 19), ['завтра 12:00', 'сб 15 мар 10:00'], march(15, 10)],
])('quick starts on a %s', (_name, now, labels, saturday) => {
  const quicks = quickWhens(now)
  expect(quicks.map(quick => quick.label)).toEqual(labels)
  expect(momentOf(quicks.at(-1)!)).toEqual(saturday)
})

test('the preset "В субботу" means the next one, on a Friday tomorrow', () => {
  // With `6 - getDay() || 7`, Friday gives 6 - 5 = 1, Saturday gives 0 and so falls to 7, and
  // Sunday gives 6 - 0 = 6.
  const offsets = [march(7), march(8), march(9)].map(today => DAY_PRESETS[2]!.offset(today))
  expect(offsets).toEqual([1, 7, 6])
})

test('finds the quick start that the form holds', () => {
  const quicks = quickWhens(march(6))
  expect(matchQuick(quicks, '2025-03-07', { h: 12, m: 0 })?.key).toBe('tomorrow12')
  expect(matchQuick(quicks, '2025-03-07', { h: 12, m: 15 })).toBeNull()
  expect(matchQuick(quicks, '2025-03-07', null)).toBeNull()
})

test.each([
  ['2025-03-03', 'сегодня 9:05'],
  ['2025-03-04', 'завтра 9:05'],
  ['2025-03-02', 'вс 9:05'],
  ['2025-03-09', 'вс 9:05'],
  ['2025-03-10', 'пн 10 мар 9:05'],
  [null, null],
])('the label of %s on 3 March', (day, label) => {
  // Days are compared by calendar date, not by hours: at 23:59 the 4th is a minute away and still
  // "завтра".
  expect(whenLabel(day, { h: 9, m: 5 }, march(3, 23, 59))).toBe(label)
})

test('offers days across the end of a month', () => {
  expect(dayOptions(march(30), 3)).toEqual([
    { key: '2025-03-30', label: 'Сегодня · вс, 30 марта' },
    { key: '2025-03-31', label: 'Завтра · пн, 31 марта' },
    { key: '2025-04-01', label: 'Вт · 1 апреля' },
  ])
  expect(dayOptionFor('2025-04-20')).toEqual({ key: '2025-04-20', label: 'Вс · 20 апреля' })
})

test('hours and minutes go round', () => {
  expect([stepHour(23, 1), stepHour(0, -1)]).toEqual([0, 23])
  // 20 lies in the step of 15, so one step up gives 30, while 7 counts from 0 and goes back round
  // to 45.
  const steps = [stepMinute(20, 1), stepMinute(50, 1), stepMinute(0, -1), stepMinute(7, -1)]
  expect(steps).toEqual([30, 0, 45, 45])
})

test('a suggested start holds until the day or the time is changed', () => {
  const slot = { day: '2025-03-07', time: { h: 19, m: 0 } }
  expect(hoursSlotHolds({ day: '2025-03-07', time: { h: 19, m: 0 } }, slot)).toBe(true)
  expect(hoursSlotHolds({ day: '2025-03-08', time: { h: 19, m: 0 } }, slot)).toBe(false)
  // An empty form doesn't match a missing slot, or the hint would speak of opening hours that
  // suggested nothing.
  expect(hoursSlotHolds({ day: null, time: null }, null)).toBe(false)
})

test.each([
  ['a day ahead', '2025-03-27', march(20), '2025-03-27'],
  ['weeks ago, later on the same weekday', '2025-02-27', march(20, 18, 59), '2025-03-20'],
  ['weeks ago, at the very minute', '2025-02-27', march(20, 19), '2025-03-27'],
])('repeats a slot of %s', (_name, day, now, next) => {
  // The slot moves on by 7 days until it is strictly ahead: 27 February, 6 March, 13 March, 20
  // March. At 18:59 on the 20th it stops there; at 19:00 nothing is left of that day's slot, so it
  // goes on to the 27th.
  expect(nextSameSlot(day, { h: 19, m: 0 }, now)).toEqual({ day: next, time: { h: 19, m: 0 } })
})

test.each([
  ['three days ago', 3 * DAY_MS, [7, 14]],
  ['a week ago to the millisecond', 7 * DAY_MS, [14, 21]],
  ['in the future', -2 * DAY_MS, [7, 14]],
])('repeats weekly what started %s', (_name, agoMs, days) => {
  const now = Date.now()
  const start = now - agoMs
  // The repeats are added as fixed milliseconds, so the quotients are whole even across a clock
  // change. Exactly 7 days ago means one week has passed, and the first repeat is week 1 + 1 = 2,
  // day 14. A future start gives a negative week count, which is raised to 1.
  expect(nextDates(start, now).map(date => (date.getTime() - start) / DAY_MS)).toEqual(days)
})
