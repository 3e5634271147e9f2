/** The request for the meetings around the user, and what the device keeps of them for the next start. */
import { onDeviceWipe } from '@/lib/account/deviceWipe'
import {
  FALLBACK_RADIUS_KM,
  type FeedFilters,
  FILTERS_KEY,
  loadFeedFilters,
  loadPrefs,
  radiusMeters,
} from '@/lib/activities/feed/prefs'
import { consumeFeedStale } from '@/lib/activities/feed/stale'
import { isMine } from '@/lib/activities/feed/weekPlan'
import { noteRead, readAnew, readings } from '@/lib/activities/known'
import { type ActivityPage, listActivities } from '@/lib/activities/lists'
import { listMyNext, MINE_KEY, myNext } from '@/lib/activities/mine'
import { standingOf } from '@/lib/activities/standing'
import { withoutKnown } from '@/lib/async/usePages'
import { delay, withinTime } from '@/lib/async/waiting'
import { path, withQuery } from '@/lib/client/api'
import { nextMoment } from '@/lib/client/requests'
import { getToken } from '@/lib/client/token'
import { DEFAULT_COORDS } from '@/lib/geo/location'
import { cityCenter, userCoordsOrNull } from '@/lib/geo/locationChoice'
import type { Activity, User } from '@/lib/records'
import { cacheSet } from '@/lib/storage/cache'
import { takeStored } from '@/lib/storage/readAhead'
import { storedList } from '@/lib/storage/storedList'

import { DEFAULT_FEED_FILTERS, filtersQuery, isOnChosenDay } from './feedFilters'

const WEEK_KEY = 'feed'
const WEEK_TIME_KEY = 'feedAt'
const ASKED_KEY = 'feedArea'
const HIDDEN_KEY = 'feedHidden'
/** How long the week waits for the user's own meetings: after years, they take long. */
const OWN_WAIT_MS = 1000
export const FEED_KEYS = [FILTERS_KEY, MINE_KEY, WEEK_KEY, WEEK_TIME_KEY, ASKED_KEY, HIDDEN_KEY]

type Query = Parameters<typeof withQuery>[1]

/** How the week was asked for: around the user or else a city that was found, or not, and for what. */
export type Asked = { usedDevice: boolean; cityFound: boolean; radius: number; filters: FeedFilters } | null | undefined

interface FeedPage extends ActivityPage {
  /** As the service has listed them, without the user's own from elsewhere. */
  listed?: Activity[]
  /** null when nobody knows any more. */
  loadedAt?: number | null
  asked?: Asked
}

interface Question {
  /** Where the user lives, for a search without the device's position. */
  home?: Pick<User, 'country' | 'city'> | null
  q: string
  /** Those of the last time hold until others are chosen. */
  filters?: FeedFilters
  /** The system may ask the user for the position. */
  mayAsk: boolean
}

/** Those of the user's own that belong to the week, or a day of it, and aren't listed there. */
function unlistedOwn(listed: Activity[], own: Activity[], when: FeedFilters['when']): Activity[] {
  const isAhead = (one: Activity) => ['hosting', 'going'].includes(standingOf(one, { now: Date.now() }))
  return withoutKnown(own, listed).filter(one => isAhead(one) && isOnChosenDay(one, when))
}

/** The week, or a day of it, has the user's own meetings wherever they are. */
export function withOwn<Week extends FeedPage>(week: Week, own: Activity[], when: FeedFilters['when']): Week {
  const added = unlistedOwn(week.items, own, when)
  // Those that come late move no others.
  return added.length > 0 ? { ...week, items: [...week.items, ...added] } : week
}

/** Those that were listed, until it is known why one isn't any more. */
const listedIds = new Set<string>()

onDeviceWipe(() => listedIds.clear())

/** What has left the list may have been cancelled while the app was away, when nobody tells. */
async function readDropped(listed: Activity[], when: FeedFilters['when']): Promise<void> {
  const dropped = unlistedOwn(listed, myNext(), when).filter(({ id }) => listedIds.has(id))
  listed.forEach(({ id }) => listedIds.add(id))
  await Promise.allSettled(dropped.map(({ id }) => readAnew(id).then(() => listedIds.delete(id))))
}

/** The next page's cursor is its whole query: it continues the list that is shown, whatever was chosen since. */
async function loadPage(query: Query, askedAt: number): Promise<FeedPage> {
  const page = await listActivities(withQuery(path`/activities`, query))
  // The lists show what was asked for last, wherever that was.
  for (const activity of page.items) {
    if (isMine(activity) || readings.get().has(activity.id)) noteRead(activity.id, activity, askedAt)
  }
  const cursor = page.nextCursor
  return { ...page, nextCursor: cursor ? JSON.stringify({ ...query, cursor }) : null }
}

export async function loadFeed({ home, q, filters, mayAsk }: Question, cursor?: string): Promise<FeedPage> {
  const askedAt = nextMoment()
  if (cursor) return loadPage(JSON.parse(cursor) as Query, askedAt)
  // Whatever has changed elsewhere comes with this load.
  consumeFeedStale()
  const [device, prefs, chosen] = await Promise.all([
    userCoordsOrNull({ mayAsk }),
    loadPrefs(),
    filters ?? loadFeedFilters(),
  ])
  const city = device ? null : await cityCenter(home?.country, home?.city)
  const { lat, lng } = device ?? city ?? DEFAULT_COORDS
  const radius = radiusMeters(prefs)
  // For what somebody names, the week's own radius is too narrow: 6 km away it would seem not to exist.
  const reach = q && device ? { radius: FALLBACK_RADIUS_KM * 1000, sort: 'distance' } : { radius, sort: 'match' }
  const query = { lat, lng, ...reach, ...filtersQuery(chosen), q: q || null }
  const asked = { usedDevice: device !== null, cityFound: city !== null, radius, filters: chosen }
  const own = listMyNext().catch(() => null)
  const page = await loadPage(query, askedAt)
  const found = { ...page, listed: page.items, loadedAt: Date.now(), asked }
  // The search finds the user's own only where strangers would.
  if (q) return found
  if (chosen.when === 'any') await withinTime(own, OWN_WAIT_MS, null)
  await withinTime(readDropped(page.items, chosen.when), OWN_WAIT_MS, null)
  return withOwn(found, myNext(), chosen.when)
}

/** The week of the last time. Where other filters were chosen since, only the user's own meetings of the chosen day. */
export async function loadStoredWeek(filters?: FeedFilters): Promise<FeedPage | null> {
  const items = await takeStored<Activity[]>(WEEK_KEY)
  if (!items) return null
  const [own, loadedAt, asked] = await Promise.all([
    takeStored<Activity[]>(MINE_KEY),
    takeStored<number>(WEEK_TIME_KEY),
    takeStored<FeedPage['asked']>(ASKED_KEY),
    // The tab itself is drawn first.
    delay(0),
  ])
  const isOther = filters && JSON.stringify(filters) !== JSON.stringify(asked?.filters)
  const week = isOther ? { items: [] } : { items, loadedAt, asked }
  const { when } = filters ?? asked?.filters ?? DEFAULT_FEED_FILTERS
  const whole = isOther && when === 'any' ? week : withOwn(week, own ?? [], when)
  return whole.items.length > 0 ? whole : null
}

export function storeWeek({ listed, hasList, loadedAt, asked }: FeedPage): void {
  if (hasList) void storeAll({ [WEEK_KEY]: listed, [WEEK_TIME_KEY]: loadedAt, [ASKED_KEY]: asked })
}

const storedHidden = storedList<string>(HIDDEN_KEY)

/** The filters of the last time, and the ids of the meetings that the user does not want to see. */
export async function loadChoices(): Promise<{ filters: FeedFilters; hiddenIds: string[] }> {
  const [filters, ids] = await Promise.all([loadFeedFilters(), takeStored<string[]>(HIDDEN_KEY)])
  return { filters, hiddenIds: Array.isArray(ids) ? ids : [] }
}

export const storeHidden = (id: string): void => void storedHidden.edit(ids => [...ids, id])

/** For the next start. A sign-out in the meantime has emptied the cache for good. */
export async function storeAll(values: Record<string, unknown>): Promise<void> {
  if (!(await getToken())) return
  await Promise.all(Object.entries(values).map(([key, value]) => cacheSet(key, value)))
}
