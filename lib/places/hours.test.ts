/*
 * Checks how opening hours turn into labels, weekly rows and suggested starts, with short Russian
 * texts standing for both moments and periods. The helpers build everything in UTC with an offset
 * of 0, so the place's clock equals the written time unless a test sets another offset. Hours
 * given as lines carry no offset: those tests pass one as the third argument or build their dates
 * in the time of the device.
 */
import { closedAtNote, hoursSummary, isOpenAt, openStatus, type PlaceHours, suggestStartsAt, weekRows } from './hours'

/**
 * Sunday comes first, so that an index equals the day number of `getUTCDay` and counts the days
 * from 2 March 2025.
 */
const DAYS = ['вс', 'пн', 'вт', 'ср', 'чт', 'пт', 'сб']

/** "чт 09:00", in the week from Sunday, 2 March 2025 or in a later one, read as UTC. */
const at = (text: string, weeksLater = 0) => {
  const [day, time] = text.split(' ')
  // "чт" has index 4 and gives 6 March, or 13 March one week later.
  const date = 2 + DAYS.indexOf(day!) + 7 * weeksLater
  return new Date(`2025-03-${String(date).padStart(2, '0')}T${time}Z`)
}

const moment = (text: string) => {
  const date = at(text)
  return { day: date.getUTCDay(), hour: date.getUTCHours(), minute: date.getUTCMinutes() }
}

/** The provider's periods, from texts like "пт 18:00–сб 02:00". */
const open = (...periods: string[]): PlaceHours => ({
  utcOffsetMinutes: 0,
  periods: periods.map(period => {
    const [from, to] = period.split('–')
    // A text without a dash, such as "пн 00:00", has no close, which the schedule takes as never
    // closing.
    return { open: moment(from!), close: to ? moment(to) : undefined }
  }),
})

const daily = (from: string, to: string) => open(...DAYS.map(day => `${day} ${from}–${day} ${to}`))

const cafe = daily('10:00', '22:00')
const mondays = open('пн 09:00–пн 18:00')
/**
 * The two overlap on Saturday and merge into one opening, from minute 8280 of the week to 10080,
 * so on Friday evening the closing time reads 00:00, not 02:00.
 */
const weekend = open('пт 18:00–сб 02:00', 'сб 00:00–вс 00:00')
/**
 * Runs from minute 9960 to 10200, past the week's 10080. Sunday 01:59 is minute 119 and is found
 * only as 119 + 10080 = 10199.
 */
const club = open('сб 22:00–вс 02:00')

// The end of an opening is already closed. On Monday at 19:00 the next Monday opening comes from
// the second week of the schedule, seven days ahead, so the label names the weekday.
test.each([
  ['before opening', cafe, 'пн 09:30', 'Закрыто · откроется в\u00a010:00'],
  ['while open', cafe, 'пн 18:00', 'Открыто до 22:00'],
  ['at closing', cafe, 'пн 22:00', 'Закрыто · откроется завтра в\u00a010:00'],
  ['a week before the next opening', mondays, 'пн 19:00', 'Закрыто · откроется в пн в\u00a009:00'],
  ['before a Tuesday', open('вт 09:00–вт 18:00'), 'вс 12:00', 'Закрыто · откроется во вт в\u00a009:00'],
  ['in an opening that runs on into the next', weekend, 'пт 18:00', 'Открыто до 00:00'],
  ['after midnight on Sunday', club, 'вс 01:59', 'Открыто до 02:00'],
  ['at the end of a night', club, 'вс 02:00', 'Закрыто · откроется в сб в\u00a022:00'],
  ['with a period that never closes', open('пн 00:00'), 'ср 03:00', 'Открыто круглосуточно'],
])('status %s', (_name, hours, now, label) => {
  expect(openStatus(hours, at(now)).label).toBe(label)
})

test('hours read the same when their zeros are left out', () => {
  // The replacer turns each 0 into undefined, which JSON leaves out: Sunday loses its `day` and
  // full hours their `minute`.
  const lean = JSON.parse(JSON.stringify(cafe.periods, (_key, value) => value || undefined))
  expect(weekRows({ ...cafe, periods: lean }, at('пн 09:00'))).toEqual(weekRows(cafe, at('пн 09:00')))
  expect(isOpenAt({ ...cafe, periods: lean }, at('вс 19:00'))).toBe(true)
})

test('the clock is the place’s own', () => {
  const club = { ...open('сб 22:00–вс 02:00'), utcOffsetMinutes: 180 }
  // 20:00 UTC is 23:00 at the place; 23:00 UTC in the next line is Sunday 02:00 there, the very
  // end of the opening.
  expect(openStatus(club, at('сб 20:00')).label).toBe('Открыто до 02:00')
  expect(isOpenAt(club, at('сб 23:00'))).toBe(false)
  expect(suggestStartsAt({ ...cafe, utcOffsetMinutes: 180 }, at('пн 06:00'))).toEqual(at('пн 16:00'))
})

// A start needs 15 minutes of lead: at 18:45 that is exactly 19:00 and still fits, at 18:50 it is
// 19:05, so 22:00 less two hours is taken. For 12:10–13:30 rounding down gives 12:00, before the
// opening, so the next quarter, 12:15, is used; for 12:05–12:14 that quarter is past closing and
// the opening itself remains.
test.each([
  ['at 19:00', cafe, 'пн 09:30', at('пн 19:00')],
  ['two hours before closing when 19:00 is too near', cafe, 'пн 18:50', at('пн 20:00')],
  ['still 19:00, a quarter of an hour ahead', cafe, 'пн 18:45', at('пн 19:00')],
  ['tomorrow when today is too late', cafe, 'пн 21:30', at('вт 19:00')],
  ['two hours before an early closing', daily('09:00', '18:00'), 'пн 08:00', at('пн 16:00')],
  ['at the opening of a short one', daily('12:00', '13:30'), 'пн 08:00', at('пн 12:00')],
  ['not before a short one opens', daily('12:10', '13:30'), 'пн 08:00', at('пн 12:15')],
  ['as it opens when no quarter hour fits in', daily('12:05', '12:14'), 'пн 08:00', at('пн 12:05')],
  [
    'tomorrow evening rather than in the second opening of today',
    open('чт 09:00–чт 13:00', 'чт 14:00–чт 18:00', 'пт 18:00–сб 02:00'),
    'чт 12:00',
    at('пт 19:00'),
  ],
  ['on the same weekday again', mondays, 'пн 19:00', at('пн 16:00', 1)],
  ['at any 19:00 when it never closes', open('пн 00:00'), 'сб 18:50', at('вс 19:00', 1)],
])('suggests a start %s', (_name, hours, now, startsAt) => {
  expect(suggestStartsAt(hours, at(now))).toEqual(startsAt)
})

const lines = (...hours: string[]): PlaceHours => ({ hours })

test('reads the provider’s lines', () => {
  const hours = lines(
    'Понедельник: 9.00 - 18.00',
    'вторник: 10:00–14:00, 15:00–19:00',
    'среда: 24 часа',
    'четверг: Закрыто',
    'пятница: 10:00–24:00',
    'Friday: 1:00–2:00',
    'по праздникам закрыто',
  )
  // "24:00" becomes hour 0 of the next day. The English line and the one without a colon name no
  // known day and are skipped; days without a line count as closed.
  expect(weekRows(hours, at('ср 12:00'), 0)!.map(row => `${row.dayLabel} ${row.text}${row.today ? ' !' : ''}`)).toEqual(
    [
      'Понедельник 09:00–18:00',
      'Вторник 10:00–14:00, 15:00–19:00',
      'Среда Круглосуточно !',
      'Четверг Закрыто',
      'Пятница 10:00–00:00',
      'Суббота Закрыто',
      'Воскресенье Закрыто',
    ],
  )
  expect(isOpenAt(hours, at('пт 23:59'), 0)).toBe(true)
  expect(isOpenAt(hours, at('сб 00:00'), 0)).toBe(false)
})

test.each([
  [cafe, 'Ежедневно 10:00–22:00'],
  [open('вс 00:00'), 'Ежедневно круглосуточно'],
  [open('чт 14:00–чт 18:00', 'чт 09:00–чт 13:00'), 'Сегодня 09:00–13:00, 14:00–18:00'],
  [mondays, 'Сегодня закрыто'],
])('the summary on a Thursday: %#', (hours, summary) => {
  // "Ежедневно" needs seven equal rows that are not closed. The Thursday periods are given in
  // reverse to show that they get sorted.
  expect(hoursSummary(hours, at('чт 12:00'))).toBe(summary)
})

test('warns of a meeting outside the hours, in the time of the device', () => {
  const hours = lines('понедельник: 10:00–22:00', 'вторник: закрыто')
  // Built from local parts, since lines of text fall back on the offset of the device; a UTC date
  // would make the result depend on where the test runs.
  expect(closedAtNote(hours, new Date(2025, 2, 3, 23, 30))).toBe('В 23:30 место закрыто · открыто 10:00–22:00')
  expect(closedAtNote(hours, new Date(2025, 2, 4, 9, 5))).toBe('В 9:05 место закрыто')
  expect(closedAtNote(hours, new Date(2025, 2, 3, 12))).toBeNull()
})

test('a place that is closed every day is never suggested', () => {
  // The line names a day but no times, which gives an empty list of periods rather than null: the
  // hours count as read, with no opening to be found.
  const hours = lines('понедельник: выходной')
  expect(openStatus(hours).label).toBe('Часы неизвестны')
  expect(hoursSummary(hours)).toBe('Сегодня закрыто')
  expect(suggestStartsAt(hours)).toBeNull()
})

test('without readable hours only the provider’s flag is left', () => {
  // Empty periods lead on to the lines, and "Monday" is not among the Russian day names, so
  // nothing is read. Of these functions only `openStatus` looks at `openNow`.
  const hours = { periods: [], hours: ['Monday: 9:00–18:00'], openNow: true }
  expect(openStatus(hours)).toEqual({ kind: 'open', label: 'Открыто' })
  expect(openStatus({ openNow: false }).label).toBe('Закрыто')
  expect(openStatus({})).toEqual({ kind: 'unknown', label: 'Часы неизвестны' })
  const answers = [weekRows, hoursSummary, suggestStartsAt, isOpenAt, closedAtNote].map(answer => answer(hours))
  expect(answers.every(answer => answer === null)).toBe(true)
})
