/** Where a meeting stands, before, during or after it, and the short texts that say so. */
import { DAY_MS, HOUR_MS, MINUTE_MS } from '../durations'
import type { Activity } from '../records'
import {
  addDays,
  capitalWeekday,
  dayAndMonth,
  dayKey,
  dayTime,
  formatClock,
  formatRange,
  formatWhen,
  isSameDay,
  shortWeekday,
  type TimeInput,
  toMs,
  upperFirst,
} from '../text/format'

export { dayKey, formatClock as clockLabel }

export type MeetingPhase = 'week' | 'eve' | 'now' | 'after'

/** How long a meeting without an end lasts. */
export const DEFAULT_DURATION_MS = 3 * HOUR_MS
/** How long before the start the eve begins. */
export const EVE_WINDOW_MS = DAY_MS
const TOGETHER_MS = 6 * HOUR_MS

export function meetingEnd(start: TimeInput, end?: TimeInput | null): number {
  const givenEndMs = end == null ? NaN : toMs(end)
  return Number.isNaN(givenEndMs) ? toMs(start) + DEFAULT_DURATION_MS : givenEndMs
}

/** A start that does not parse leaves the phase at "week" until the end has passed. */
export function meetingPhase(start: TimeInput, end?: TimeInput | null, now: TimeInput = Date.now()): MeetingPhase {
  const startMs = toMs(start)
  const nowMs = toMs(now)
  if (nowMs > meetingEnd(start, end)) return 'after'
  if (nowMs >= startMs) return 'now'
  return startMs - nowMs <= EVE_WINDOW_MS ? 'eve' : 'week'
}

/** The meeting has begun or ended since its record was read. */
export function hasMovedOn({ status, startsAt, endsAt }: Activity, now: number): boolean {
  const phase = meetingPhase(startsAt, endsAt, now)
  if (phase === 'after') return status === 'upcoming' || status === 'ongoing'
  return phase === 'now' && status === 'upcoming'
}

/**
 * The midnight at which a trip's last day begins. The day ends at its host's midnight, which is the next morning further
 * east.
 */
export function lastDayOf({ startsAt, endsAt }: Pick<Activity, 'startsAt' | 'endsAt'>): Date {
  const end = new Date(endsAt ?? NaN)
  const lastDay = addDays(end, end.getHours() < 12 ? -1 : 0)
  return new Date(Math.max(lastDay.getTime(), addDays(startsAt, 0).getTime()))
}

type Dated = Pick<Activity, 'type' | 'startsAt' | 'endsAt'>

/** A trip takes all its days, a meeting the one on which it starts. */
export const lastDayTaken = ({ type, startsAt, endsAt }: Dated): Date =>
  type === 'trip' && endsAt ? lastDayOf({ startsAt, endsAt }) : addDays(startsAt, 0)

/** Завтра 19:00, пт 14 мар · 19:00; of a longer trip its days: 3–5 марта */
export function whenOf(activity: Dated, now: TimeInput): string {
  const { startsAt } = activity
  const lastDay = lastDayTaken(activity)
  return isSameDay(startsAt, lastDay) ? formatWhen(startsAt, now) : formatRange(startsAt, lastDay)
}

/** СЕЙЧАС, СЕГОДНЯ 19:00; null when the phase has no pill. */
export function meetingPillLabel(phase: MeetingPhase, start: TimeInput, now: TimeInput = Date.now()): string | null {
  if (phase === 'now') return 'СЕЙЧАС'
  if (phase === 'after') return 'ПРОШЛА'
  if (phase === 'week') return null
  return `${isSameDay(start, now) ? 'СЕГОДНЯ' : 'ЗАВТРА'} ${formatClock(start)}`
}

/** The line over the viewer's own meeting; it tells the time only while no pill does. */
export function mineLine(phase: MeetingPhase, start: TimeInput, isHost: boolean, now: TimeInput = Date.now()): string {
  if (phase === 'week') return `${dayTime(start, now)} · ${isHost ? 'вы ведёте' : 'вы идёте'}`
  return isHost ? 'Вы ведёте' : 'Вы идёте'
}

/** When the host is told to come to an end, in milliseconds. */
export function lastRoundAt(startsAt: TimeInput, endsAt?: TimeInput | null): number {
  const startMs = toMs(startsAt)
  return endsAt == null ? startMs + 90 * MINUTE_MS : Math.max(startMs, toMs(endsAt) - 15 * MINUTE_MS)
}

export type LivePhase = 'start' | 'lastRound'

/** null while the meeting is not on. */
export function livePhase(
  { status, startsAt, endsAt }: Pick<Activity, 'status' | 'startsAt' | 'endsAt'>,
  nowMs: number = Date.now(),
): LivePhase | null {
  if (status !== 'ongoing') return null
  return nowMs >= lastRoundAt(startsAt, endsAt) ? 'lastRound' : 'start'
}

export const hostLiveLine = (startsAt: TimeInput, endsAt: TimeInput | null | undefined, now: Date): string | null =>
  meetingPhase(startsAt, endsAt, now) === 'now' ? `Идёт сейчас · с ${formatClock(startsAt)}` : null

/** сегодня, вчера, пн 3 марта */
function pastDayName(date: Date, now: TimeInput): string {
  if (isSameDay(date, now)) return 'сегодня'
  if (isSameDay(date, addDays(now, -1))) return 'вчера'
  return `${shortWeekday(date)} ${dayAndMonth(date)}`
}

/** вчера 19:00, пн 3 марта 19:00 */
export const pastWhen = (time: TimeInput, now: TimeInput = Date.now()): string =>
  `${pastDayName(new Date(time), now)} ${formatClock(time)}`

/** Вчера, Пн 3 марта */
export const pastDay = (time: TimeInput, now: TimeInput = Date.now()): string =>
  upperFirst(pastDayName(new Date(time), now))

interface PastCounts {
  canEdit: boolean
  came?: number | null
  serverCount?: number | null
}

/** ПРОШЛА · вчера 19:00 · нас было 4. Those who mark attendance see their own count at once. */
export function pastPillLabel(time: TimeInput, now: TimeInput, { canEdit, came, serverCount }: PastCounts): string {
  const count = (canEdit ? came : (serverCount ?? came)) ?? 0
  return `ПРОШЛА · ${pastWhen(time, now)}${count > 0 ? ` · нас было ${count}` : ''}`
}

/** Whether people may still be sitting together. */
export const stillTogether = (end: TimeInput, now: TimeInput = Date.now()): boolean =>
  toMs(now) - toMs(end) < TOGETHER_MS

export interface WeekDay {
  key: string
  /** "Пн" to "Вс" */
  label: string
  /** Day of the month. */
  date: number
  isToday: boolean
}

/** The days of the week that holds today, Monday first. */
export function weekDays(today: TimeInput = Date.now()): WeekDay[] {
  const daysSinceMonday = (new Date(today).getDay() + 6) % 7
  return Array.from({ length: 7 }, (_, index) => {
    const day = addDays(today, index - daysSinceMonday)
    return { key: dayKey(day), label: capitalWeekday(day), date: day.getDate(), isToday: isSameDay(day, today) }
  })
}
