/** Which meetings the feed shows: what the filters ask of the service, and what is left out on the device. */
import { type FeedFilters, rankByTimePrefs } from '@/lib/activities/feed/prefs'
import { byStart, isMine } from '@/lib/activities/feed/weekPlan'
import { lastDayTaken } from '@/lib/activities/phases'
import { HOUR_MS } from '@/lib/durations'
import type { Activity, ActivityType, Day, TimePrefs } from '@/lib/records'
import { addDays, dateFromKey, dayKey, type TimeInput } from '@/lib/text/format'

export const DEFAULT_FEED_FILTERS: FeedFilters = { when: 'any', access: 'any' }

export const WHEN_LABELS = {
  any: 'Когда угодно',
  today: 'Сегодня',
  tomorrow: 'Завтра',
  week: 'На неделе',
  weekend: 'В выходные',
} satisfies Record<FeedFilters['when'], string>

export const ACCESS_LABELS = {
  any: 'Любой вход',
  free: 'Свободный вход',
  approval: 'По заявке',
} satisfies Record<FeedFilters['access'], string>

export const hasActiveFilters = (filters: FeedFilters): boolean => Object.values(filters).some(value => value !== 'any')

/** A day of the device's calendar. */
export const localDate = dayKey

/** The first and the last of the device's days, both included; null when any day will do. */
export function dateRangeFor(when: FeedFilters['when'], now: TimeInput = Date.now()) {
  const daysAhead = (first: number, last: number) => ({
    from: localDate(addDays(now, first)),
    to: localDate(addDays(now, last)),
  })
  const weekday = new Date(now).getDay()
  if (when === 'today') return daysAhead(0, 0)
  if (when === 'tomorrow') return daysAhead(1, 1)
  if (when === 'week') return daysAhead(0, 6)
  if (when === 'weekend') return weekday === 0 ? daysAhead(0, 0) : daysAhead(6 - weekday, 7 - weekday)
  return null
}

/** A trip is on each of its days. */
export function isOnChosenDay(activity: Activity, when: FeedFilters['when'], now?: TimeInput): boolean {
  const days = dateRangeFor(when, now)
  return !days || (localDate(activity.startsAt) <= days.to && localDate(lastDayTaken(activity)) >= days.from)
}

const moscowDay = (time: Date): Day => new Date(time.getTime() + 3 * HOUR_MS).toISOString().slice(0, 10)

/** The filters as fields of the feed's query, which goes by Moscow's days: by all that the device's days touch. */
export function filtersQuery({ when, access }: FeedFilters, now?: TimeInput) {
  const range = dateRangeFor(when, now)
  return {
    dateFrom: range && moscowDay(dateFromKey(range.from)),
    dateTo: range && moscowDay(new Date(addDays(dateFromKey(range.to), 1).getTime() - 1)),
    access: access === 'any' ? undefined : access,
  }
}

export type CategoryChoice = ActivityType | 'all'

interface Choice {
  when: FeedFilters['when']
  /** The moment from which those days count; for the user's own meetings it is now, as the device knows them all. */
  loadedAt?: number | null
  timePrefs: TimePrefs | null
  /** Meetings that the user does not want to see. Their own are shown all the same. */
  hiddenIds: string[]
  /** Those that lead, whatever the preferred times. */
  firstIds?: string[]
}

/** The meetings that are shown, those at the user's preferred times first. */
export function chosenActivities(activities: Activity[], choice: Choice): Activity[] {
  const { when, loadedAt, timePrefs, hiddenIds, firstIds = [] } = choice
  const chosen = activities.filter(activity =>
    isMine(activity)
      ? isOnChosenDay(activity, when)
      : !hiddenIds.includes(activity.id) && isOnChosenDay(activity, when, loadedAt ?? undefined),
  )
  const isFirst = ({ id }: Activity) => firstIds.includes(id)
  const others = chosen.filter(activity => !isFirst(activity))
  return [...chosen.filter(isFirst).sort(byStart), ...rankByTimePrefs(others, timePrefs)]
}
