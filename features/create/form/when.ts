/** The start and the end that a form means, the ways to change them, and their words. All in the device's time. */
import { whenForPickedPlace } from '@/lib/activities/create/here'
import { type ClockTime, DURATIONS, momentOf, pickOf, type WhenPick } from '@/lib/activities/create/times'
import { lastDayOf } from '@/lib/activities/phases'
import { MINUTE_MS } from '@/lib/durations'
import type { PlaceHours } from '@/lib/places/hours'
import type { Activity, Day } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import {
  addDays,
  capitalWeekday,
  countDays,
  dateFromKey,
  dayAndMonth,
  dayKey,
  formatWhenDay,
  type TimeInput,
  toMs,
  twoDigits,
} from '@/lib/text/format'

import type { ActivityForm, FormPatch } from './activityForm'

const LAST_MINUTE: ClockTime = { h: 23, m: 59 }
const LONGEST_MIN = 23 * 60 + 59

export const EVENING: ClockTime = { h: 19, m: 0 }

type Start = Pick<ActivityForm, 'day' | 'time' | 'stored'>
export type Span = Start & Pick<ActivityForm, 'type' | 'durationMin' | 'endDay'>

const isAt = (moment: TimeInput, { day, time }: WhenPick): boolean => {
  const pick = pickOf(moment)
  return pick.day === day && pick.time.h === time.h && pick.time.m === time.m
}

/** What is missing counts as today and as the evening; with neither it is two hours ahead, on the hour. */
export function startOf({ day, time, stored }: Start, now: TimeInput = Date.now()): Date {
  if (!day && !time) return momentOf({ day: dayKey(now), time: { h: new Date(now).getHours() + 2, m: 0 } })
  const when = { day: day ?? dayKey(now), time: time ?? EVENING }
  // The form knows no seconds: an edit that leaves the start alone must not tell everybody of a new time.
  return stored && isAt(stored.startsAt, when) ? new Date(stored.startsAt) : momentOf(when)
}

export function durationOf({ startsAt, endsAt }: Pick<Activity, 'startsAt' | 'endsAt'>): number | null {
  const minutes = endsAt ? (toMs(endsAt) - toMs(startsAt)) / MINUTE_MS : 0
  return minutes > 0 ? minutes : null
}

export function endOf(span: Span, now: TimeInput = Date.now()): Date | null {
  const { type, durationMin, endDay, stored } = span
  const startMs = startOf(span, now).getTime()
  if (type !== 'trip') return durationMin ? new Date(startMs + Math.round(durationMin * MINUTE_MS)) : null
  if (!endDay) return null
  const storedEnd = new Date(stored?.endsAt ?? NaN)
  const isKept = stored && dayKey(lastDayOf(stored)) === endDay && storedEnd.getTime() > startMs
  return isKept ? storedEnd : momentOf({ day: endDay, time: LAST_MINUTE })
}

export const tripDays = ({ day, endDay }: Pick<ActivityForm, 'day' | 'endDay'>): number | null =>
  day && endDay ? countDays(dateFromKey(day), dateFromKey(endDay)) : null

// ───────────── Changes ─────────────

/** A day, a time or both, as the host's own choice. */
export const chosenWhen = (when: Partial<WhenPick>): FormPatch => ({
  ...when,
  ...(when.day && { quickDay: null }),
  whenTouched: true,
  suggestedSlot: null,
})

/** Brings the nearest day on which that time is still ahead, unless the day was set another way. */
export function quickTime(
  { day, quickDay }: Pick<ActivityForm, 'day' | 'quickDay'>,
  time: ClockTime,
  now: TimeInput = Date.now(),
): FormPatch {
  if (day && day !== quickDay) return chosenWhen({ time })
  const hasPassed = momentOf({ day: dayKey(now), time }).getTime() <= toMs(now)
  const nearest = dayKey(addDays(now, hasPassed ? 1 : 0))
  return { ...chosenWhen({ time }), day: nearest, quickDay: nearest }
}

/** Moves a start that the host has not chosen into the opening hours of a place. */
export function withinHours(form: ActivityForm, hours: PlaceHours): FormPatch {
  const slot = !form.whenTouched && whenForPickedPlace(hours, form)
  return slot ? { ...slot, suggestedSlot: slot } : {}
}

/** The fields go on showing what was typed, such as 90 minutes; only the duration keeps to the limit. */
export function typedDuration(hours: string, minutes: string): FormPatch {
  const [durH = '', durM = ''] = [hours, minutes].map(text => text.replace(/\D/g, '').slice(0, 4))
  const durationMin = Math.min(Number(durH) * 60 + Number(durM), LONGEST_MIN)
  return { customDuration: true, durH, durM, durationMin: durationMin || null }
}

const hoursAndMinutes = (minutes: number) => [Math.floor(minutes / 60), Math.floor(minutes % 60)] as const

export function toggledCustomDuration(form: Pick<ActivityForm, 'customDuration' | 'durationMin'>): FormPatch {
  if (form.customDuration) return { customDuration: false, durationMin: null, durH: '', durM: '' }
  const [hours, minutes] = hoursAndMinutes(form.durationMin ?? 0)
  return typedDuration(String(hours || ''), String(minutes || ''))
}

// ───────────── Words ─────────────

/** 09:05 */
export const paddedClock = ({ h, m }: ClockTime): string => `${twoDigits(h)}:${twoDigits(m)}`

/** "Сегодня", "Завтра", Пт, 14 марта */
export function dayLabel(day: Day, now: TimeInput = Date.now()): string {
  if (day === dayKey(now)) return 'Сегодня'
  if (day === dayKey(addDays(now, 1))) return 'Завтра'
  const date = dateFromKey(day)
  return `${capitalWeekday(date)}, ${dayAndMonth(date)}`
}

/** 1,5 ч; 1 ч 15 мин */
function durationLabel(durationMin: number): string {
  const [hours, minutes] = hoursAndMinutes(durationMin)
  const preset = DURATIONS.find(duration => duration.minutes === durationMin)
  return preset?.label ?? [hours && `${hours} ч`, minutes && `${minutes} мин`].filter(Boolean).join(' ')
}

/** Сегодня, 19:00 · 1,5 ч; null until both the day and the time are chosen. */
export function whenLine(
  { type, day, time, durationMin }: Pick<ActivityForm, 'type' | 'day' | 'time' | 'durationMin'>,
  now: TimeInput = Date.now(),
): string | null {
  if (!day || !time) return null
  const start = `${formatWhenDay(dateFromKey(day), now)}, ${paddedClock(time)}`
  return dotted(start, type !== 'trip' && !!durationMin && durationLabel(durationMin))
}
