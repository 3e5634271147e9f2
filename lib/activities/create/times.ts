/** The days and times that a new meeting is offered, all in the device's time. */
import { HOUR_MS, WEEK_MS } from '../../durations'
import {
  addDays,
  capitalWeekday,
  dateFromKey,
  dayAndMonth,
  dayKey,
  shortWeekday,
  type TimeInput,
  toMs,
  twoDigits,
  weekdayAhead,
} from '../../text/format'

export { dayKey as dayKeyOf, dayKey as ymd }

export interface ClockTime {
  /** 0 to 23 */
  h: number
  m: number
}

/** A picked start. */
export interface WhenPick {
  /** The local day, "YYYY-MM-DD". */
  day: string
  time: ClockTime
}

/** What the form holds so far. */
export interface FormWhen {
  day?: string | null
  time?: ClockTime | null
}

/** A ready start, offered as a chip. */
export interface QuickWhen extends WhenPick {
  key: 'today19' | 'tomorrow12' | 'sat10'
  label: string
}

export interface DayOption {
  key: string
  label: string
}

const MINUTE_STEP = 15
export const MINUTE_STEPS = [0, 15, 30, 45]

export const DURATIONS = [
  { label: '30 мин', minutes: 30 },
  { label: '1 ч', minutes: 60 },
  { label: '1,5 ч', minutes: 90 },
  { label: '2 ч', minutes: 120 },
  { label: '3 ч', minutes: 180 },
]

export const TIME_PRESETS = [
  { label: 'Утро', hour: 9, minute: 0 },
  { label: 'День', hour: 13, minute: 0 },
  { label: 'Вечер', hour: 19, minute: 0 },
]

/** 1 on a Friday, 7 on a Saturday. */
export const daysUntilSaturday = (date: TimeInput): number => 6 - new Date(date).getDay() || 7

/** The offset counts days from the given today. */
export const DAY_PRESETS: { label: string; offset: (today: Date) => number }[] = [
  { label: 'Сегодня', offset: () => 0 },
  { label: 'Завтра', offset: () => 1 },
  { label: 'В субботу', offset: daysUntilSaturday },
]

export const startOfToday = (): Date => addDays(Date.now(), 0)

/** The moment that a day and a time mean on this device. */
export function momentOf({ day, time }: WhenPick): Date {
  const moment = dateFromKey(day)
  moment.setHours(time.h, time.m)
  return moment
}

export function pickOf(moment: TimeInput): WhenPick {
  const date = new Date(moment)
  return { day: dayKey(date), time: { h: date.getHours(), m: date.getMinutes() } }
}

const DEFAULT_HOUR = 19
const DEFAULT_LEAD_MS = 2 * HOUR_MS

const fullHour = (now: TimeInput, daysAhead: number, hour: number): WhenPick => ({
  day: dayKey(addDays(now, daysAhead)),
  time: { h: hour, m: 0 },
})

const msUntil = (when: WhenPick, now: TimeInput): number => momentOf(when).getTime() - toMs(now)

/** This evening, or tomorrow's when this one is less than two hours away. */
export function defaultWhen(now: TimeInput = Date.now()): WhenPick {
  const tonight = fullHour(now, 0, DEFAULT_HOUR)
  return msUntil(tonight, now) >= DEFAULT_LEAD_MS ? tonight : fullHour(now, 1, DEFAULT_HOUR)
}

function dayWord(day: string, now: TimeInput): string {
  if (day === dayKey(now)) return 'сегодня'
  if (day === dayKey(addDays(now, 1))) return 'завтра'
  return weekdayAhead(dateFromKey(day), now)
}

/** завтра 9:30, сб 10:00, сб 14 мар 10:00; null until both are picked. */
export const whenLabel = (
  day: string | null | undefined,
  time: ClockTime | null | undefined,
  now: TimeInput = Date.now(),
): string | null => (day && time ? `${dayWord(day, now)} ${time.h}:${twoDigits(time.m)}` : null)

export function quickWhens(now: TimeInput = Date.now()): QuickWhen[] {
  const untilSaturday = daysUntilSaturday(now)
  const quick = (key: QuickWhen['key'], when: WhenPick): QuickWhen => ({
    key,
    label: whenLabel(when.day, when.time, now) ?? '',
    ...when,
  })
  return [
    quick('today19', fullHour(now, 0, 19)),
    quick('tomorrow12', fullHour(now, 1, 12)),
    // On a Friday, tomorrow has a chip already: the Saturday after it is offered.
    quick('sat10', fullHour(now, untilSaturday === 1 ? 8 : untilSaturday, 10)),
  ].filter(when => msUntil(when, now) > 0)
}

const isSameWhen = (when: WhenPick, { day, time }: FormWhen): boolean =>
  when.day === day && when.time.h === time?.h && when.time.m === time.m

export const matchQuick = (quicks: QuickWhen[], day?: string | null, time?: ClockTime | null): QuickWhen | null =>
  quicks.find(quick => isSameWhen(quick, { day, time })) ?? null

const laterDay = (date: Date): DayOption => ({
  key: dayKey(date),
  label: `${capitalWeekday(date)} · ${dayAndMonth(date)}`,
})

/** The days to choose from, beginning with today: "Сегодня · пн, 3 марта", "Ср · 5 марта". */
export const dayOptions = (today: TimeInput = Date.now(), count = 7): DayOption[] =>
  Array.from({ length: count }, (_, index) => {
    const date = addDays(today, index)
    const word = ['Сегодня', 'Завтра'][index]
    return word ? { key: dayKey(date), label: `${word} · ${shortWeekday(date)}, ${dayAndMonth(date)}` } : laterDay(date)
  })

/** For a picked day that lies beyond the offered ones. */
export const dayOptionFor = (day: string): DayOption => laterDay(dateFromKey(day))

export const stepHour = (hour: number, step: number): number => (hour + step + 24) % 24

/** From a minute between two steps, counts from the lower one. */
export function stepMinute(minute: number, step: number): number {
  const ownStep = Math.floor(minute / MINUTE_STEP)
  return MINUTE_STEPS[(ownStep + step + MINUTE_STEPS.length) % MINUTE_STEPS.length]!
}

export const HOURS_WORD = 'время в часы работы'

/** Whether the form still holds the start that the place's opening hours suggested. */
export const hoursSlotHolds = (when: FormWhen, slot?: WhenPick | null): boolean => !!slot && isSameWhen(slot, when)

export const whenHintWord = (when: FormWhen, slot?: WhenPick | null): string | null =>
  hoursSlotHolds(when, slot) ? HOURS_WORD : null

/** The next start on the same weekday at the same time that is still ahead. */
export function nextSameSlot(day: string, time: ClockTime, now: TimeInput = Date.now()): WhenPick {
  let slot: WhenPick = { day, time }
  while (msUntil(slot, now) <= 0) slot = { day: dayKey(addDays(dateFromKey(slot.day), 7)), time }
  return slot
}

/** The next two weekly repeats, the first at least a week after the start. */
export function nextDates(start: TimeInput, now: TimeInput = Date.now()): Date[] {
  const startMs = toMs(start)
  if (Number.isNaN(startMs)) return []
  const weeksPassed = Math.floor((toMs(now) - startMs) / WEEK_MS)
  const firstMs = startMs + Math.max(1, weeksPassed + 1) * WEEK_MS
  return [new Date(firstMs), new Date(firstMs + WEEK_MS)]
}
