/**
 * When a place is open. Reads the provider's opening periods, or its lines of text, into one week in the place's own
 * time, and answers from it: open now, the hours of each day, a start for a meeting that fits.
 */
import { DAY_MS, MINUTE_MS } from '../durations'
import type { DayMoment, OpeningPeriod, PlaceDetails } from '../records'
import { formatClock, type TimeInput, toMs, twoDigits, WEEKDAYS_FULL, WEEKDAYS_SHORT } from '../text/format'

export type PlaceHours = Pick<PlaceDetails, 'periods' | 'utcOffsetMinutes' | 'hours' | 'openNow'>

export interface OpenStatus {
  kind: 'open' | 'closed' | 'unknown'
  label: string
}

export interface WeekRow {
  day: string
  dayLabel: string
  text: string
  today: boolean
}

/** Minutes of the week, from Sunday 00:00; the end is no longer open. */
interface Interval {
  start: number
  end: number
}

interface HoursSchedule {
  /** Two weeks of openings in order, none touching the next; empty when the place never closes. */
  intervals: Interval[]
  always: boolean
  /** Minutes that the place's clock is ahead of UTC. */
  offset: number
}

const DAY_MIN = 1440
const WEEK_MIN = 7 * DAY_MIN

const DAY_NAMES = WEEKDAYS_FULL.map(name => name.toLowerCase())
const MONDAY_FIRST = [1, 2, 3, 4, 5, 6, 0]

const AROUND_THE_CLOCK = /круглосуточ|24\s*(час|hours)/i
const TIME_RANGE = /(\d{1,2})[:.](\d{2})\s*[-–—−]\s*(\d{1,2})[:.](\d{2})/g

const minuteOfDay = ({ hour, minute }: DayMoment): number => hour * 60 + minute
const minuteOfWeek = (moment: DayMoment): number => moment.day * DAY_MIN + minuteOfDay(moment)

/** The service may leave out what is 0. */
const withZeros = (moment: Partial<DayMoment>): DayMoment => ({ day: 0, hour: 0, minute: 0, ...moment })

/** 09:00, 00:30 */
const clockText = (minutes: number): string => `${twoDigits(Math.floor(minutes / 60) % 24)}:${twoDigits(minutes % 60)}`

/** What the clock at the place shows. */
function placeMoment(moment: TimeInput, offset: number): DayMoment {
  const local = new Date(toMs(moment) + offset * MINUTE_MS)
  return { day: local.getUTCDay(), hour: local.getUTCHours(), minute: local.getUTCMinutes() }
}

/** Reads "вторник: 10:00–14:00, 15:00–19:00"; null when the line names no day. */
function periodsOfLine(line: string): OpeningPeriod[] | null {
  const colon = line.indexOf(':')
  const dayText = line.slice(0, Math.max(colon, 0)).trim().toLowerCase()
  const day = DAY_NAMES.findIndex(name => dayText.startsWith(name))
  if (day < 0) return null
  const nextDay = (day + 1) % 7
  const times = line.slice(colon + 1)
  if (AROUND_THE_CLOCK.test(times)) {
    return [{ open: { day, hour: 0, minute: 0 }, close: { day: nextDay, hour: 0, minute: 0 } }]
  }
  return Array.from(times.matchAll(TIME_RANGE), ([, openHour, openMinute, closeHour, closeMinute]) => {
    const open = { day, hour: Number(openHour), minute: Number(openMinute) }
    const close = { day, hour: Number(closeHour) % 24, minute: Number(closeMinute) }
    return { open, close: minuteOfDay(close) > minuteOfDay(open) ? close : { ...close, day: nextDay } }
  })
}

/** null when no line names a day. */
function periodsFromHours(lines: string[]): OpeningPeriod[] | null {
  const readable = lines.map(periodsOfLine).filter(day => day !== null)
  return readable.length > 0 ? readable.flat() : null
}

function readPeriods(
  { periods, utcOffsetMinutes, hours }: PlaceHours,
  moment: TimeInput,
  givenOffset?: number,
): { periods: OpeningPeriod[]; offset: number } | null {
  const fallbackOffset = givenOffset ?? -new Date(moment).getTimezoneOffset()
  if (periods?.length) {
    const whole = periods.map(({ open, close }) => ({ open: withZeros(open), close: close && withZeros(close) }))
    return { periods: whole, offset: utcOffsetMinutes ?? fallbackOffset }
  }
  const fromText = periodsFromHours(hours ?? [])
  return fromText && { periods: fromText, offset: fallbackOffset }
}

function buildSchedule(hours: PlaceHours, moment: TimeInput, givenOffset?: number): HoursSchedule | null {
  const read = readPeriods(hours, moment, givenOffset)
  if (!read) return null
  const { periods, offset } = read
  const aroundTheClock: HoursSchedule = { intervals: [], always: true, offset }

  const openings: Interval[] = []
  for (const { open, close } of periods) {
    if (!close) return aroundTheClock
    const start = minuteOfWeek(open)
    const end = minuteOfWeek(close)
    const length = end > start ? end - start : end + WEEK_MIN - start
    openings.push({ start, end: start + length }, { start: start + WEEK_MIN, end: start + WEEK_MIN + length })
  }
  openings.sort((a, b) => a.start - b.start)

  const intervals: Interval[] = []
  for (const opening of openings) {
    const last = intervals.at(-1)
    if (last && opening.start <= last.end) last.end = Math.max(last.end, opening.end)
    else intervals.push(opening)
  }
  const neverCloses = intervals.some(({ start, end }) => end - start >= WEEK_MIN)
  return neverCloses ? aroundTheClock : { intervals, always: false, offset }
}

/** The opening that holds a minute of the week. Early on Sunday it may have begun on Saturday, a week further on. */
const openingAt = ({ intervals }: HoursSchedule, minute: number): Interval | undefined =>
  intervals.find(({ start, end }) =>
    [minute, minute + WEEK_MIN].some(candidate => start <= candidate && candidate < end),
  )

const isOpenAtMinute = (schedule: HoursSchedule, minute: number): boolean =>
  schedule.always || openingAt(schedule, minute) !== undefined

/** null when the hours can't be read. */
export function isOpenAt(hours: PlaceHours, moment: TimeInput = Date.now(), givenOffset?: number): boolean | null {
  const schedule = buildSchedule(hours, moment, givenOffset)
  return schedule && isOpenAtMinute(schedule, minuteOfWeek(placeMoment(moment, schedule.offset)))
}

const UNKNOWN_HOURS: OpenStatus = { kind: 'unknown', label: 'Часы неизвестны' }

export function openStatus(hours: PlaceHours, moment: TimeInput = Date.now(), givenOffset?: number): OpenStatus {
  const schedule = buildSchedule(hours, moment, givenOffset)
  if (!schedule) {
    if (hours.openNow == null) return UNKNOWN_HOURS
    return hours.openNow ? { kind: 'open', label: 'Открыто' } : { kind: 'closed', label: 'Закрыто' }
  }
  if (schedule.always) return { kind: 'open', label: 'Открыто круглосуточно' }

  const now = minuteOfWeek(placeMoment(moment, schedule.offset))
  const current = openingAt(schedule, now)
  if (current) return { kind: 'open', label: `Открыто до ${clockText(current.end)}` }

  const next = schedule.intervals.find(({ start }) => start > now)
  if (!next) return UNKNOWN_HOURS
  const openingDay = Math.floor(next.start / DAY_MIN)
  const daysAhead = openingDay - Math.floor(now / DAY_MIN)
  const weekday = WEEKDAYS_SHORT[openingDay % 7]
  const day = ['', 'завтра '][daysAhead] ?? `${weekday === 'вт' ? 'во' : 'в'} ${weekday} `
  return { kind: 'closed', label: `Закрыто · откроется ${day}в\u00a0${clockText(next.start)}` }
}

function dayText(periods: OpeningPeriod[]): string {
  if (periods.length === 0) return 'Закрыто'
  const ranges = periods.map(({ open, close }) =>
    close ? `${clockText(minuteOfDay(open))}–${clockText(minuteOfDay(close))}` : null,
  )
  if (ranges.includes(null) || ranges.join() === '00:00–00:00') return 'Круглосуточно'
  return ranges.join(', ')
}

/** The hours of each weekday, Monday first; null when they can't be read. */
export function weekRows(hours: PlaceHours, moment: TimeInput = Date.now(), givenOffset?: number): WeekRow[] | null {
  const read = readPeriods(hours, moment, givenOffset)
  if (!read) return null
  const today = placeMoment(moment, read.offset).day
  const periods = [...read.periods].sort((a, b) => minuteOfDay(a.open) - minuteOfDay(b.open))
  return MONDAY_FIRST.map(day => ({
    day: DAY_NAMES[day]!,
    dayLabel: WEEKDAYS_FULL[day]!,
    // One without an end runs through every day, not only that of its start.
    text: dayText(periods.filter(({ open, close }) => !close || open.day === day)),
    today: day === today,
  }))
}

const beginsWithDigit = (text: string): boolean => /^\d/.test(text)

/** Сегодня 09:00–13:00, 14:00–18:00; Ежедневно круглосуточно */
export function hoursSummary(hours: PlaceHours, moment: TimeInput = Date.now(), givenOffset?: number): string | null {
  const rows = weekRows(hours, moment, givenOffset)
  const text = rows?.find(row => row.today)?.text
  if (!rows || !text) return null
  const daily = text !== 'Закрыто' && rows.every(row => row.text === text)
  return `${daily ? 'Ежедневно' : 'Сегодня'} ${beginsWithDigit(text) ? text : text.toLowerCase()}`
}

/** Warns of a meeting at a time when the place is closed. */
export function closedAtNote(hours: PlaceHours, moment: TimeInput = Date.now(), givenOffset?: number): string | null {
  if (isOpenAt(hours, moment, givenOffset) !== false) return null
  const note = `В ${formatClock(moment)} место закрыто`
  const text = weekRows(hours, moment, givenOffset)?.find(row => row.today)?.text ?? ''
  return beginsWithDigit(text) ? `${note} · открыто ${text}` : note
}

const PREFERRED_START_MIN = 19 * 60
const LEAD_MS = 15 * MINUTE_MS
/** How long before closing a meeting should begin. */
const BEFORE_CLOSING_MIN = 120
const GRID_MIN = 15
/** Days from today; 7 is the same weekday again. */
const LAST_SUGGESTED_DAY = 7

/** A start near the end of the first opening that closes on the day, in minutes after its midnight. */
function startBeforeClosing(intervals: Interval[], midnight: number): number | null {
  const minutesAfter = ({ end }: Interval) => (end - midnight + WEEK_MIN) % WEEK_MIN
  const interval = intervals.find(candidate => minutesAfter(candidate) > 0 && minutesAfter(candidate) <= DAY_MIN)
  if (!interval) return null
  const closing = minutesAfter(interval)
  const length = interval.end - interval.start
  const opening = closing - length
  const onGrid = Math.floor((closing - Math.min(length, BEFORE_CLOSING_MIN)) / GRID_MIN) * GRID_MIN
  if (onGrid >= opening) return onGrid
  // Rounding down can lead to before a short opening.
  return onGrid + GRID_MIN < closing ? onGrid + GRID_MIN : opening
}

/** The best start on one day that is no earlier than `earliest`; both in minutes after its midnight. */
function startOnDay(schedule: HoursSchedule, midnight: number, earliest: number): number | null {
  if (PREFERRED_START_MIN >= earliest && isOpenAtMinute(schedule, midnight + PREFERRED_START_MIN)) {
    return PREFERRED_START_MIN
  }
  const start = startBeforeClosing(schedule.intervals, midnight)
  return start !== null && start >= Math.max(earliest, 0) ? start : null
}

/** A start for a new meeting while the place is open, at 19:00 where that is possible; null when there is none. */
export function suggestStartsAt(hours: PlaceHours, now: TimeInput = Date.now(), givenOffset?: number): Date | null {
  const schedule = buildSchedule(hours, now, givenOffset)
  if (!schedule) return null
  const nowMs = toMs(now)
  const offsetMs = schedule.offset * MINUTE_MS
  const midnightMs = Math.floor((nowMs + offsetMs) / DAY_MS) * DAY_MS - offsetMs
  const today = placeMoment(now, schedule.offset).day
  const earliest = (nowMs + LEAD_MS - midnightMs) / MINUTE_MS

  for (let days = 0; days <= LAST_SUGGESTED_DAY; days++) {
    const start = startOnDay(schedule, ((today + days) % 7) * DAY_MIN, earliest - days * DAY_MIN)
    if (start !== null) return new Date(midnightMs + (days * DAY_MIN + start) * MINUTE_MS)
  }
  return null
}
