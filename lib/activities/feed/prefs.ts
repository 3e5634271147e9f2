/** Local state that shapes the feed: the user's radius and times, and the chosen filters. */
import type { Activity, Daypart, TimePrefs, User, WeekPart } from '../../records'
import { cacheGet, cacheSet } from '../../storage/cache'
import { takeStored } from '../../storage/readAhead'

/** What onboarding starts with and saves when the user chose none. */
export const DEFAULT_RADIUS_KM = 5
/** What is searched while no radius is stored. */
export const FALLBACK_RADIUS_KM = 50

const PREFS_KEY = 'user-prefs'
export const FILTERS_KEY = 'feed-filters'

export interface UserPrefs {
  radiusKm: number | null
  timePrefs: TimePrefs | null
}

const WHEN_FILTERS = ['any', 'today', 'tomorrow', 'week', 'weekend'] as const
const ACCESS_FILTERS = ['any', 'free', 'approval'] as const

export interface FeedFilters {
  when: (typeof WHEN_FILTERS)[number]
  access: (typeof ACCESS_FILTERS)[number]
}

const listOrEmpty = <T>(value: T[] | undefined): T[] => (Array.isArray(value) ? value : [])

export async function loadPrefs(): Promise<UserPrefs> {
  const stored = await cacheGet<Partial<UserPrefs>>(PREFS_KEY)
  const radiusKm = stored?.radiusKm
  const dayparts = listOrEmpty(stored?.timePrefs?.dayparts)
  const days = listOrEmpty(stored?.timePrefs?.days)
  return {
    radiusKm: typeof radiusKm === 'number' && radiusKm > 0 ? radiusKm : null,
    timePrefs: dayparts.length + days.length > 0 ? { dayparts, days } : null,
  }
}

export const savePrefs = (prefs: UserPrefs): Promise<void> => cacheSet(PREFS_KEY, prefs)

/** Takes over what the signed-in user's record says; what it leaves open stays as stored. */
export async function syncPrefsFromUser(user?: Pick<User, 'radiusKm' | 'timePrefs'> | null): Promise<UserPrefs> {
  const stored = await loadPrefs()
  if (!user) return stored
  const merged: UserPrefs = {
    radiusKm: user.radiusKm ?? stored.radiusKm,
    timePrefs: user.timePrefs ?? stored.timePrefs,
  }
  if (merged.radiusKm !== stored.radiusKm || user.timePrefs) await savePrefs(merged)
  return merged
}

export const radiusMeters = ({ radiusKm }: UserPrefs): number => Math.round((radiusKm ?? FALLBACK_RADIUS_KM) * 1000)

const daypartOf = (date: Date): Daypart => {
  const hour = date.getHours()
  if (hour >= 5 && hour < 12) return 'morning'
  return hour >= 12 && hour < 17 ? 'day' : 'evening'
}

const weekPartOf = (date: Date): WeekPart => ([0, 6].includes(date.getDay()) ? 'weekends' : 'weekdays')

/** Whether a start suits the preferences; an unreadable one does. */
export function matchesTimePrefs(startsAt: string, timePrefs: TimePrefs | null): boolean {
  const start = new Date(startsAt)
  if (!timePrefs || Number.isNaN(start.getTime())) return true
  const { days, dayparts } = timePrefs
  return (
    (days.length === 0 || days.includes(weekPartOf(start))) &&
    (dayparts.length === 0 || dayparts.includes(daypartOf(start)))
  )
}

/** Suiting activities first, each part in the order it came. */
export function rankByTimePrefs<T extends Pick<Activity, 'startsAt'>>(
  activities: T[],
  timePrefs: TimePrefs | null,
): T[] {
  if (!timePrefs) return activities
  const suits = (activity: T) => matchesTimePrefs(activity.startsAt, timePrefs)
  const suiting = activities.filter(suits)
  if (suiting.length === 0 || suiting.length === activities.length) return activities
  return [...suiting, ...activities.filter(activity => !suits(activity))]
}

export async function loadFeedFilters(): Promise<FeedFilters> {
  const stored = await takeStored<Partial<FeedFilters>>(FILTERS_KEY)
  return {
    when: WHEN_FILTERS.find(when => when === stored?.when) ?? 'any',
    access: ACCESS_FILTERS.find(access => access === stored?.access) ?? 'any',
  }
}

export const saveFeedFilters = (filters: FeedFilters): Promise<void> => cacheSet(FILTERS_KEY, filters)
