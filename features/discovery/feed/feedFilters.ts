/** Which meetings the feed shows: what the filters ask of the service, and what is left out on the device. */
import { type FeedFilters, rankByTimePrefs } from '@/lib/activities/feed/prefs'
import type { Activity, ActivityType, TimePrefs } from '@/lib/records'
import { addDays, dayKey, type TimeInput } from '@/lib/text/format'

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

/** A day as the feed's query names it: YYYY-MM-DD on the device's calendar. */
export const localDate = dayKey

/** The first and the last day, both included; null when any day will do. */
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

/** The filters as fields of the feed's query. */
export function filtersQuery({ when, access }: FeedFilters, now?: TimeInput) {
  const range = dateRangeFor(when, now)
  return { dateFrom: range?.from, dateTo: range?.to, access: access === 'any' ? undefined : access }
}

export type CategoryChoice = ActivityType | 'all'

interface Choice {
  category: CategoryChoice
  timePrefs: TimePrefs | null
  /** Meetings that the user does not want to see. */
  hiddenIds: string[]
}

/** The meetings that are shown, those at the user's preferred times first. */
export const chosenActivities = (activities: Activity[], { category, timePrefs, hiddenIds }: Choice): Activity[] =>
  rankByTimePrefs(
    activities.filter(({ id, type }) => !hiddenIds.includes(id) && (category === 'all' || type === category)),
    timePrefs,
  )
