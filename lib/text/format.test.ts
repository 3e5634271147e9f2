/*
 * Checks the Russian texts for times, money, distances and counts against a clock frozen at noon
 * on the last day of 2025. That day puts tomorrow into another year, so the cases show which
 * formatters name a year and when. Dates are built from local parts, as the formatters read them,
 * so the expected texts hold in whatever time zone the tests run.
 */
import {
  badgeCount,
  dayTime,
  formatChatDay,
  formatChatTime,
  formatDateTime,
  formatDateTimeShort,
  formatDayLong,
  formatDistance,
  formatFullDate,
  formatInboxTime,
  formatMoney,
  formatRange,
  formatRating,
  formatWhen,
  listedChatTime,
  listedWhen,
  plural,
} from './format'

/** Local time, months from 1. */
const at = (year: number, month: number, day: number, hour = 12, minute = 0) =>
  new Date(year, month - 1, day, hour, minute)

const now = at(2025, 12, 31, 12)

// The formatters take `Date.now()` when they are given no `now`, so the clock has to stand still
// before the first case runs.
beforeAll(() => jest.useFakeTimers({ now }))
afterAll(() => jest.useRealTimers())

test.each([
  ['today', at(2025, 12, 31, 23, 55), 'Сегодня 23:55'],
  ['tomorrow, in the next year', at(2026, 1, 1, 0, 5), 'Завтра 0:05'],
  ['yesterday', at(2025, 12, 30, 9, 5), 'вт 30 дек · 9:05'],
  ['a day in May', at(2026, 5, 9, 10), 'сб 9 мая · 10:00'],
])('formatWhen: %s', (_name, time, text) => {
  expect(formatWhen(time)).toBe(text)
  // An ISO text with an explicit `now` must read the same as a `Date` with the default one.
  expect(formatWhen(time.toISOString(), now.getTime())).toBe(text)
})

// The limit is local midnight seven days ahead, 7 January 0:00. 6 January 23:59 lies before it; 7
// January 8:00 is past it, though only 6 days and 20 hours away.
test.each([
  ['in six days, late', at(2026, 1, 6, 23, 59), 'Вт · 23:59'],
  ['in a week, sooner than in 7 times 24 hours', at(2026, 1, 7, 8), 'Ср 7 янв · 8:00'],
])('a weekday stands alone for the next one only: %s', (_name, time, text) => {
  expect(dayTime(time)).toBe(text)
})

// Equal months shorten to one month name only within one year, hence the last case.
test.each([
  ['one day', at(2025, 3, 3, 10), at(2025, 3, 3, 20), '3 марта'],
  ['one month', at(2025, 3, 3), at(2025, 3, 5), '3–5 марта'],
  ['two months', at(2025, 3, 30), at(2025, 4, 2), '30 марта — 2 апреля'],
  ['two years', at(2025, 12, 30), at(2026, 1, 2), '30 декабря 2025 — 2 января 2026'],
  ['the same month of two years', at(2025, 3, 3), at(2026, 3, 5), '3 марта 2025 — 5 марта 2026'],
])('formatRange: %s', (_name, start, end, text) => {
  expect(formatRange(start, end)).toBe(text)
})

test('dates in full, with the year where it is needed', () => {
  const monday = at(2025, 3, 3, 19)
  expect(formatDateTime(monday)).toBe('Пн, 03.03.2025, 19:00')
  expect(formatDayLong(monday)).toBe('Пн, 3 марта, 19:00')
  expect(formatFullDate(monday)).toBe('Понедельник, 3 марта')
  expect(formatDateTimeShort(monday)).toBe('Пн, 03.03 · 19:00')
  expect(formatDateTimeShort(at(2026, 3, 2, 9, 5))).toBe('Пн, 02.03.2026 · 9:05')
})

test.each([
  ['today', at(2025, 12, 31, 0, 5), 'Сегодня', '0:05'],
  ['yesterday', at(2025, 12, 30, 23, 59), 'Вчера', '30 дек'],
  ['earlier this year', at(2025, 3, 3), '3 мар', '3 мар'],
  ['last year', at(2024, 12, 31), '31 дек 2024', '31 дек'],
])('chat days and times: %s', (_name, time, day, short) => {
  expect(formatChatDay(time)).toBe(day)
  expect(formatChatTime(time)).toBe(short)
})

// `formatWhen` and `formatChatTime` alone would leave the year out; the wrapper adds it for
// earlier years only, not for coming ones.
test.each([
  ['last year', at(2024, 1, 5, 19), '5 янв 2024', '5 янв 2024'],
  ['this year', at(2025, 1, 5, 19), 'вс 5 янв · 19:00', '5 янв'],
  ['next year', at(2026, 1, 5, 19), 'пн 5 янв · 19:00', '5 янв'],
])('lists name the year of what lies in an earlier one: %s', (_name, time, when, chatTime) => {
  expect(listedWhen(time)).toBe(when)
  expect(listedChatTime(time)).toBe(chatTime)
})

test.each([
  [at(2025, 12, 31, 9, 5), '09:05'],
  [at(2025, 3, 3), '03.03'],
  [at(2024, 12, 31), '31.12.24'],
])('inbox times: %s', (time, text) => {
  expect(formatInboxTime(time)).toBe(text)
})

// The joined text is empty only if each formatter gave an empty one; for a range, one unreadable
// end is enough.
test('an unreadable time gives no text', () => {
  const formatters = [formatWhen, formatChatDay, formatChatTime, formatDateTime, formatDateTimeShort, formatDayLong]
  expect(formatters.map(format => format('soon')).join('')).toBe('')
  expect(formatRange(now, 'soon')).toBe('')
})

// Amounts are in minor units: 1_000_00 is 1000 roubles. Decimals appear only when the last two
// digits aren't zero, and NaN counts as 0.
test.each([
  [0, 'RUB', '0 ₽'],
  [5, 'RUB', '0,05 ₽'],
  [1_000_00, 'RUB', '1\u00a0000 ₽'],
  [-1_234_50, 'USD', '-1\u00a0234,50 $'],
  [2_50, 'GEL', '2,50 GEL'],
  [NaN, undefined, '0 ₽'],
])('formatMoney: %d %s', (amountMinor, currency, text) => {
  expect(formatMoney(amountMinor, currency)).toBe(text)
})

// Metres round to tens: 944 gives 94.4, so 940, and 945 gives 94.5, so 950. From 950 on it is
// kilometres, where 0.95 is stored slightly below its value and becomes 0,9. From 9500 on the
// decimal goes.
test.each([
  [0, '0 м'],
  [944, '940 м'],
  [945, '950 м'],
  [950, '0,9 км'],
  [1234, '1,2 км'],
  [9499, '9,5 км'],
  [9500, '10 км'],
  [undefined, null],
  [NaN, null],
])('formatDistance: %p', (metres, text) => {
  expect(formatDistance(metres)).toBe(text)
})

test('ratings and badges', () => {
  expect(formatRating(4.5)).toBe('4,5')
  expect([99, 100].map(badgeCount)).toEqual(['99', '99+'])
})

// 11 to 14 are looked for in the last two digits first: 111 takes «гостей», while 101 goes by its
// last digit.
test.each([
  ['гость', [1, 21, 101, -1]],
  ['гостя', [2, 4, 22, 104]],
  ['гостей', [0, 5, 11, 12, 14, 20, 25, 111, 114]],
])('plural: %s', (form, counts) => {
  expect(counts.map(count => plural(count, 'гость', 'гостя', 'гостей'))).toEqual(counts.map(() => form))
})
