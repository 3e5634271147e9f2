/**
 * Times, money, distances and counts as Russian texts. Calendar questions are answered in the device's time zone.
 */
import { DAY_MS } from '../durations'
import type { Currency } from '../records'

export type TimeInput = string | number | Date

export const toMs = (time: TimeInput): number => new Date(time).getTime()

export const WEEKDAYS_SHORT = ['вс', 'пн', 'вт', 'ср', 'чт', 'пт', 'сб'] as const
const WEEKDAYS_SHORT_CAPITAL = ['Вс', 'Пн', 'Вт', 'Ср', 'Чт', 'Пт', 'Сб'] as const
export const WEEKDAYS_FULL = [
  'Воскресенье',
  'Понедельник',
  'Вторник',
  'Среда',
  'Четверг',
  'Пятница',
  'Суббота',
] as const
const MONTHS_SHORT = ['янв', 'фев', 'мар', 'апр', 'мая', 'июн', 'июл', 'авг', 'сен', 'окт', 'ноя', 'дек'] as const
const MONTHS_GENITIVE = [
  'января',
  'февраля',
  'марта',
  'апреля',
  'мая',
  'июня',
  'июля',
  'августа',
  'сентября',
  'октября',
  'ноября',
  'декабря',
] as const

/** A currency that only a newer service knows goes by its code. */
const CURRENCY_SYMBOLS: Record<Currency, string> & Partial<Record<string, string>> = { RUB: '₽', USD: '$', EUR: '€' }

export const twoDigits = (value: number): string => String(value).padStart(2, '0')

/** 0:59, 1:15; an hour is 60:00. */
export const minutesAndSeconds = (seconds: number): string => `${Math.floor(seconds / 60)}:${twoDigits(seconds % 60)}`

/** The date, or null when the time does not parse. */
const validDate = (time: TimeInput): Date | null => {
  const date = new Date(time)
  return Number.isNaN(date.getTime()) ? null : date
}

/** A formatter that gives the empty text for an invalid time. */
const dateFormatter =
  (write: (date: Date, now: TimeInput) => string) =>
  (time: TimeInput, now: TimeInput = Date.now()): string => {
    const date = validDate(time)
    return date ? write(date, now) : ''
  }

/** The local calendar day as "YYYY-MM-DD". */
export const dayKey = (time: TimeInput): string => {
  const date = new Date(time)
  return `${date.getFullYear()}-${twoDigits(date.getMonth() + 1)}-${twoDigits(date.getDate())}`
}

/** Local midnight of a day key. `new Date(key)` would read it as a day in UTC. */
export const dateFromKey = (key: string): Date => {
  const [year = NaN, month = NaN, day = NaN] = key.split('-').map(Number)
  return new Date(year, month - 1, day)
}

/** Local midnight of the day that lies `days` after the given one; a clock change does not shift it. */
export const addDays = (time: TimeInput, days: number): Date => {
  const date = new Date(time)
  return new Date(date.getFullYear(), date.getMonth(), date.getDate() + days)
}

/** Both ends count: from one day to the same it gives 1. */
export const countDays = (first: TimeInput, last: TimeInput): number =>
  Math.round((addDays(last, 0).getTime() - addDays(first, 0).getTime()) / DAY_MS) + 1

export const isSameDay = (a: TimeInput, b: TimeInput): boolean => dayKey(a) === dayKey(b)

/** 9:05, 19:00 */
const clock = (date: Date): string => `${date.getHours()}:${twoDigits(date.getMinutes())}`

export const formatClock = dateFormatter(clock)

const isSameYear = (a: Date, b: TimeInput): boolean => a.getFullYear() === new Date(b).getFullYear()
/** 3 марта */
export const dayAndMonth = (date: Date): string => `${date.getDate()} ${MONTHS_GENITIVE[date.getMonth()]}`
export const dayAndShortMonth = (date: Date): string => `${date.getDate()} ${MONTHS_SHORT[date.getMonth()]}`
const dayOfYear = (date: Date): string => `${dayAndShortMonth(date)} ${date.getFullYear()}`
const numericDay = (date: Date): string => `${twoDigits(date.getDate())}.${twoDigits(date.getMonth() + 1)}`

/** пт */
export const shortWeekday = (date: Date): string => WEEKDAYS_SHORT[date.getDay()]!
/** Пт */
export const capitalWeekday = (date: Date): string => WEEKDAYS_SHORT_CAPITAL[date.getDay()]!

/** пт 14 мар */
const weekdayAndDate = (date: Date): string => `${shortWeekday(date)} ${dayAndShortMonth(date)}`

/** A weekday alone means the next one: for a later day it would bring people a week early. */
export const needsDate = (date: Date, now: TimeInput): boolean => date >= addDays(now, 7)

/** пт, or пт 14 мар when that is a week or more ahead */
export const weekdayAhead = (date: Date, now: TimeInput): string =>
  needsDate(date, now) ? weekdayAndDate(date) : shortWeekday(date)

/** Пт · 19:00, Пт 14 мар · 19:00 */
export const dayTime = dateFormatter((date, now) => `${upperFirst(weekdayAhead(date, now))} · ${clock(date)}`)

/** "Сегодня", "Завтра", пт 14 мар */
export function formatWhenDay(time: TimeInput, now: TimeInput = Date.now()): string {
  const date = validDate(time)
  if (!date) return ''
  if (isSameDay(date, now)) return 'Сегодня'
  if (isSameDay(date, addDays(now, 1))) return 'Завтра'
  return weekdayAndDate(date)
}

/** пт 14 мар · 19:00, for texts to others: by the time they read it, «завтра» may mean another day. */
export const datedWhen = dateFormatter(date => `${weekdayAndDate(date)} · ${clock(date)}`)

/** Сегодня 19:00, пт 14 мар · 19:00 */
export function formatWhen(time: TimeInput, now: TimeInput = Date.now()): string {
  const day = formatWhenDay(time, now)
  return day === 'Сегодня' || day === 'Завтра' ? `${day} ${formatClock(time)}` : datedWhen(time)
}

/** 3 марта; 3–5 марта; 30 марта — 2 апреля */
export function formatRange(start: TimeInput, end: TimeInput): string {
  const from = validDate(start)
  const to = validDate(end)
  if (!from || !to) return ''
  if (isSameDay(from, to)) return dayAndMonth(to)
  const sameYear = from.getFullYear() === to.getFullYear()
  if (sameYear && from.getMonth() === to.getMonth()) return `${from.getDate()}–${dayAndMonth(to)}`
  const side = (date: Date) => (sameYear ? dayAndMonth(date) : `${dayAndMonth(date)} ${date.getFullYear()}`)
  return `${side(from)} — ${side(to)}`
}

/** Пн, 03.03.2025, 19:00 */
export const formatDateTime = dateFormatter(
  date => `${capitalWeekday(date)}, ${numericDay(date)}.${date.getFullYear()}, ${clock(date)}`,
)

/** Пн, 3 марта, 19:00 */
export const formatDayLong = dateFormatter(date => `${capitalWeekday(date)}, ${dayAndMonth(date)}, ${clock(date)}`)

/** Пн, 03.03 · 19:00 */
export const formatDateTimeShort = dateFormatter((date, now) => {
  const year = isSameYear(date, now) ? '' : `.${date.getFullYear()}`
  return `${capitalWeekday(date)}, ${numericDay(date)}${year} · ${clock(date)}`
})

/** марта 2025, to follow «с» */
export const formatMonthSince = dateFormatter(date => `${MONTHS_GENITIVE[date.getMonth()]} ${date.getFullYear()}`)

/** Понедельник, 3 марта */
export const formatFullDate = (date: Date = new Date()): string =>
  `${WEEKDAYS_FULL[date.getDay()]}, ${dayAndMonth(date)}`

/** Пн 3 мар */
export const shortDate = (date: Date): string => `${capitalWeekday(date)} ${dayAndShortMonth(date)}`

/** Пн 3 марта */
export const longDate = (date: Date): string => `${capitalWeekday(date)} ${dayAndMonth(date)}`

/** пн 3 марта, to follow other words */
export const lowerLongDate = (time: TimeInput): string => longDate(new Date(time)).toLowerCase()

/** In chat lists: the time of today's messages, the day of older ones. */
export const formatChatTime = dateFormatter((date, now) =>
  isSameDay(date, now) ? clock(date) : dayAndShortMonth(date),
)

/** In the inbox: 09:05 today, 03.03 this year, 03.03.24 earlier. */
export const formatInboxTime = dateFormatter((date, now) => {
  if (isSameDay(date, now)) return `${twoDigits(date.getHours())}:${twoDigits(date.getMinutes())}`
  return isSameYear(date, now) ? numericDay(date) : `${numericDay(date)}.${twoDigits(date.getFullYear() % 100)}`
})

/** The separator between the days of a chat. */
export const formatChatDay = dateFormatter((date, now) => {
  if (isSameDay(date, now)) return 'Сегодня'
  if (isSameDay(date, addDays(now, -1))) return 'Вчера'
  return isSameYear(date, now) ? dayAndShortMonth(date) : dayOfYear(date)
})

const orDayOfPastYear = (write: typeof formatWhen) =>
  dateFormatter((date, now) => (date.getFullYear() < new Date(now).getFullYear() ? dayOfYear(date) : write(date, now)))

// For lists that go back for years: 14 мар 2024, which would pass for this year's without its year.
export const listedWhen = orDayOfPastYear(formatWhen)
export const listedChatTime = orDayOfPastYear(formatChatTime)

export const currencySymbol = (currency = 'RUB'): string => CURRENCY_SYMBOLS[currency] ?? currency

/** 1 234,56 ₽; whole amounts carry no decimals. */
export function formatMoney(amountMinor: number, currency = 'RUB'): string {
  const value = (Number.isFinite(amountMinor) ? amountMinor : 0) / 100
  const digits = Math.abs(Math.round(value * 100)) % 100 === 0 ? 0 : 2
  const number = value.toLocaleString('ru-RU', { minimumFractionDigits: digits, maximumFractionDigits: digits })
  return `${number} ${currencySymbol(currency)}`
}

const decimalComma = (value: number, digits: number): string => value.toFixed(digits).replace('.', ',')

/** 940 м, 1,2 км, 10 км; null when the distance is unknown. */
export function formatDistance(metres: number | null | undefined): string | null {
  if (metres == null || Number.isNaN(metres)) return null
  if (metres < 950) return `${Math.round(metres / 10) * 10} м`
  return `${decimalComma(metres / 1000, metres < 9500 ? 1 : 0)} км`
}

export const metersLabel = (metres?: number | null): string => formatDistance(metres) ?? ''

export const formatRating = (rating: number): string => decimalComma(rating, 1)

export const badgeCount = (count: number): string => (count > 99 ? '99+' : String(count))

/** Picks the Russian form for a number: 1 гость, 2 гостя, 5 гостей. */
export function plural(count: number, one: string, few: string, many: string): string {
  const lastTwo = Math.abs(count) % 100
  if (lastTwo >= 11 && lastTwo <= 14) return many
  const last = lastTwo % 10
  if (last === 1) return one
  return last >= 2 && last <= 4 ? few : many
}

/** The number with its word: 5 гостей. */
export const counted = (count: number, one: string, few: string, many: string): string =>
  `${count} ${plural(count, one, few, many)}`

export const upperFirst = (text: string): string => text.charAt(0).toUpperCase() + text.slice(1)

/** What a person is called by: the name up to its first blank. */
export const firstNameOf = (name?: string | null): string => name?.trim().split(/\s/, 1)[0] ?? ''
