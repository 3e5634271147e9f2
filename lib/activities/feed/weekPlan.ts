/** The week plan of the feed: the viewer's own meetings, then the others of the next seven days, day by day. */
import { WEEK_MS } from '../../durations'
import type { Activity } from '../../records'
import {
  addDays,
  capitalWeekday,
  counted,
  dayAndMonth,
  dayKey,
  needsDate,
  type TimeInput,
  toMs,
} from '../../text/format'
import { lastDayTaken } from '../phases'
import { isJoined } from '../rules'
import { isFull } from '../seats'

export { dayTime, formatClock as clock } from '../../text/format'

export interface DayGroup {
  key: string
  /** "Пн" to "Вс" */
  label: string
  /** One of the viewer's meetings starts that day, or their trip is under way. */
  hasMine: boolean
  items: Activity[]
}

export interface WeekPlan {
  mine: Activity[]
  days: DayGroup[]
}

const WEEKDAYS_ACCUSATIVE = ['воскресенье', 'понедельник', 'вторник', 'среду', 'четверг', 'пятницу', 'субботу']

/** The viewer hosts it or goes. */
export const isMine = (activity: Activity): boolean => isJoined(activity) || activity.myRole === 'owner'

export const byStart = (a: Activity, b: Activity): number => toMs(a.startsAt) - toMs(b.startsAt)

/** The viewer's own meetings are listed whatever their date, the others only within seven days from today. */
export function groupWeek(activities: Activity[], now: TimeInput = Date.now()): WeekPlan {
  const live = activities.filter(({ status }) => status !== 'completed' && status !== 'cancelled').sort(byStart)
  const mine = live.filter(isMine)
  const isTaken = (time: Date) =>
    mine.some(own => time >= addDays(own.startsAt, 0) && time < addDays(lastDayTaken(own), 1))
  const windowStart = addDays(now, 0).getTime()
  const isThisWeek = ({ startsAt }: Activity) => {
    const sinceWindowStart = toMs(startsAt) - windowStart
    return sinceWindowStart >= 0 && sinceWindowStart < WEEK_MS
  }

  const days = new Map<string, DayGroup>()
  for (const activity of live.filter(candidate => !isMine(candidate) && isThisWeek(candidate))) {
    const start = new Date(activity.startsAt)
    const key = dayKey(start)
    const day = days.get(key) ?? { key, label: capitalWeekday(start), hasMine: isTaken(start), items: [] }
    day.items.push(activity)
    days.set(key, day)
  }
  return { mine, days: [...days.values()] }
}

const hasRoom = (activity: Activity): boolean => activity.capacity !== undefined && !isFull(activity)

/** The id of the one meeting to single out: a day's first meeting, on the earliest day where that one has room. */
export const primaryPick = ({ days }: WeekPlan): string | null =>
  days.map(({ items }) => items[0]).find(first => first && hasRoom(first))?.id ?? null

/** 3 встречи */
export const meetingsCount = (count: number): string => counted(count, 'встреча', 'встречи', 'встреч')

/** в пятницу, во вторник; в пятницу, 14 марта when that is a week or more ahead */
export const weekdayIn = (time: TimeInput, now: TimeInput = Date.now()): string => {
  const date = new Date(time)
  const weekday = WEEKDAYS_ACCUSATIVE[date.getDay()]
  const day = weekday === 'вторник' ? `во ${weekday}` : `в ${weekday}`
  return needsDate(date, now) ? `${day}, ${dayAndMonth(date)}` : day
}
