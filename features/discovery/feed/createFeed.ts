/**
 * What the first tab knows of the meetings around the user, and all that changes it. It draws nothing.
 * The stored week is there before any answer of the service.
 */
import {
  type FeedFilters,
  FILTERS_KEY,
  loadFeedFilters,
  loadPrefs,
  radiusMeters,
  saveFeedFilters,
} from '@/lib/activities/feed/prefs'
import { consumeFeedStale } from '@/lib/activities/feed/stale'
import { standingOf } from '@/lib/activities/standing'
import { follow, noteUnread, readChanged, readNext } from '@/lib/activities/useChangedActivities'
import { withoutKnown } from '@/lib/async/usePages'
import { findList, type ListAnswer } from '@/lib/client/answers'
import { api, isRefusal, path, withQuery } from '@/lib/client/api'
import { hasMissed } from '@/lib/client/changes'
import { createLatestOnly, nextMoment } from '@/lib/client/requests'
import { getToken } from '@/lib/client/token'
import { DEFAULT_COORDS } from '@/lib/geo/location'
import { cityCenter, userCoordsOrNull } from '@/lib/geo/locationChoice'
import type { Activity, TimePrefs, User } from '@/lib/records'
import { cacheSet } from '@/lib/storage/cache'
import { takeStored } from '@/lib/storage/readAhead'
import { storedList } from '@/lib/storage/storedList'

import { type CategoryChoice, DEFAULT_FEED_FILTERS, filtersQuery, hasActiveFilters } from './feedFilters'

const WEEK_KEY = 'feed'
const WEEK_TIME_KEY = 'feedAt'
const AREA_KEY = 'feedArea'
const HIDDEN_KEY = 'feedHidden'
export const FEED_KEYS = [FILTERS_KEY, WEEK_KEY, WEEK_TIME_KEY, AREA_KEY, HIDDEN_KEY]
const TYPING_PAUSE_MS = 350

const storedHidden = storedList<string>(HIDDEN_KEY)

type Query = Parameters<typeof withQuery>[1]

type FeedAnswer = ListAnswer<Activity, 'items' | 'activities'> & { nextCursor?: string | null }

interface Listing {
  /** What it answers, as `questionOf` writes it. */
  question: string
  activities: Activity[]
  /** null when nobody knows any more. */
  loadedAt: number | null
  /** The moment at which it was asked for. */
  askedAt: number
  /** What the next page is asked for with; null after the last one, and for a stored list. */
  next: Query | null
  loadingMore: boolean
  /** Why the next page did not come, when it was last asked for. A lost one may come yet. */
  pageFailure?: 'lost' | 'refused'
}

interface Page extends Pick<Listing, 'activities' | 'next'> {
  /** An answer without any list reads as empty, but must not cost the stored week. */
  hasList: boolean
}

export interface Feed {
  /** undefined until there is something to show. */
  week?: Listing
  /** What the search has found. Kept apart, so that the week is back at once when the search closes. */
  found?: Listing
  /** The last load failed. */
  failed: boolean
  /** Meetings have changed that could not be read. */
  isBehind: boolean
  searchText: string
  filters: FeedFilters
  /** Narrows what is there without asking the service. */
  category: CategoryChoice
  timePrefs: TimePrefs | null
  /** Meetings that the user does not want to see. */
  hiddenIds: string[]
  /** Whether distances are the user's own; null before the first load. */
  usedDevice: boolean | null
  cityFound: boolean
}

export const EMPTY_FEED: Feed = {
  failed: false,
  isBehind: false,
  searchText: '',
  filters: DEFAULT_FEED_FILTERS,
  category: 'all',
  timePrefs: null,
  hiddenIds: [],
  usedDevice: null,
  cityFound: true,
}

/** What the user asks of the service. */
export const questionOf = ({ searchText, filters }: Pick<Feed, 'searchText' | 'filters'>): string =>
  JSON.stringify([searchText.trim(), filters])

/** The week has these wherever they are. */
export const isOwn = (activity: Activity, now?: number): boolean =>
  ['hosting', 'going'].includes(standingOf(activity, { now }))

/** Which of the two lists the user looks at. */
const shownPart = ({ searchText }: Feed) => (searchText.trim() ? 'found' : 'week')

/** undefined while there is no answer yet: under a new word or filter the former list would pass for one. */
export function shownListing(feed: Feed): Listing | undefined {
  const listing = feed[shownPart(feed)]
  return listing?.question === questionOf(feed) ? listing : undefined
}

async function loadPage(query: Query): Promise<Page> {
  const answer = await api.get<FeedAnswer>(withQuery(path`/activities`, query))
  const list = findList<Activity, 'items' | 'activities'>(answer, 'items', 'activities')
  list?.forEach(follow)
  const cursor = answer?.nextCursor
  return {
    activities: list ?? [],
    next: cursor ? { ...query, cursor } : null,
    hasList: list !== undefined,
  }
}

/** For the next start. A sign-out in the meantime has emptied the cache for good. */
export async function storeAll(values: Record<string, unknown>): Promise<void> {
  if (!(await getToken())) return
  await Promise.all(Object.entries(values).map(([key, value]) => cacheSet(key, value)))
}

/** `show` gets the feed after every change. */
export function createFeed(show: (feed: Feed) => void) {
  let feed = EMPTY_FEED
  let home: Partial<Pick<User, 'country' | 'city'>> = {}
  /** What the last load searched; undefined before the first one. */
  let searchedMeters: number | undefined
  let typing: ReturnType<typeof setTimeout> | undefined
  const startLoad = createLatestOnly()
  let lastLoad: Promise<void> | undefined
  /** The moment at which that load began. */
  let loadBegan = 0

  const change = (fields: Partial<Feed>): void => {
    feed = { ...feed, ...fields }
    show(feed)
  }

  async function showStored(): Promise<void> {
    const [filters, activities, loadedAt, area, hiddenIds] = await Promise.all([
      loadFeedFilters(),
      takeStored<Activity[]>(WEEK_KEY),
      takeStored<number>(WEEK_TIME_KEY),
      takeStored<Pick<Feed, 'usedDevice' | 'cityFound'>>(AREA_KEY),
      takeStored<string[]>(HIDDEN_KEY),
    ])
    const question = questionOf({ searchText: '', filters })
    const stored = activities?.length
      ? { question, activities, loadedAt, askedAt: 0, next: null, loadingMore: false }
      : undefined
    change({
      filters,
      week: feed.week ?? stored,
      ...(feed.usedDevice === null && area),
      hiddenIds: Array.isArray(hiddenIds) ? hiddenIds : [],
    })
  }

  /** Asks for everything again. Of several loads under way only the newest counts. */
  const load = (options?: { mayAsk: boolean }): Promise<void> => (lastLoad = loadNow(options))

  async function loadNow({ mayAsk } = { mayAsk: true }): Promise<void> {
    const isLatest = startLoad()
    const askedAt = nextMoment()
    loadBegan = askedAt
    // Whatever has changed elsewhere comes with this load.
    consumeFeedStale()
    // After a failure with nothing on the screen, whoever asks anew waits as for the first load.
    const shown = shownListing(feed)
    if (mayAsk && feed.failed && !shown?.activities.length)
      change({ failed: false, ...(shown && { [shownPart(feed)]: undefined }) })
    try {
      const position = userCoordsOrNull({ mayAsk })
      const [prefs, filters] = await Promise.all([loadPrefs(), loadFeedFilters()])
      if (!isLatest()) return
      searchedMeters = radiusMeters(prefs)
      change({ filters, timePrefs: prefs.timePrefs })

      const device = await position
      const city = device ? null : await cityCenter(home.country, home.city)
      if (!isLatest()) return
      const area = { usedDevice: device !== null, cityFound: city !== null }
      change(area)

      const { lat, lng } = device ?? city ?? DEFAULT_COORDS
      const q = feed.searchText.trim()
      const query = { lat, lng, radius: searchedMeters, sort: 'match', ...filtersQuery(filters), q: q || null }
      // The search finds the user's own only where strangers would.
      const own = q || hasActiveFilters(filters) ? [] : readNext(askedAt)
      const [{ hasList, ...page }, next] = await Promise.all([loadPage(query), own])
      if (!isLatest()) return
      const listing = {
        ...page,
        activities: [...withoutKnown(next, page.activities).filter(one => isOwn(one, Date.now())), ...page.activities],
        question: questionOf({ searchText: q, filters }),
        loadedAt: Date.now(),
        askedAt,
        loadingMore: false,
      }
      change({ [q ? 'found' : 'week']: listing, failed: false })
      if (!q && hasList) {
        await storeAll({ [WEEK_KEY]: listing.activities, [WEEK_TIME_KEY]: listing.loadedAt, [AREA_KEY]: area })
      }
    } catch {
      if (isLatest()) change({ failed: true })
    }
  }

  async function loadMore(): Promise<void> {
    const part = shownPart(feed)
    const listing = shownListing(feed)
    if (!listing?.next || listing.loadingMore) return
    change({ [part]: { ...listing, loadingMore: true } })
    const page = await loadPage(listing.next).catch((error: unknown) => ({ error }))

    const current = feed[part]
    // A new load has replaced the list that this page continues.
    if (!current || current.loadedAt !== listing.loadedAt) return
    if ('error' in page) {
      const pageFailure = isRefusal(page.error) ? 'refused' : 'lost'
      return change({ [part]: { ...current, loadingMore: false, pageFailure } })
    }
    const added = withoutKnown(page.activities, current.activities)
    change({
      [part]: {
        ...current,
        activities: [...current.activities, ...added],
        next: page.next,
        loadingMore: false,
        pageFailure: undefined,
      },
    })
  }

  /** Reads the meetings that have changed: a load would take the list back to its first page. */
  async function readNews(): Promise<void> {
    try {
      await readChanged((feed.week ?? feed.found)?.askedAt ?? 0)
      change({ isBehind: false })
    } catch {
      change({ isBehind: true })
    }
  }

  /** The app or the network is back, perhaps from the question for the position: it is not asked again. */
  const resume = (): Promise<void> => load({ mayAsk: false })

  /** Brings what has changed elsewhere. */
  async function catchUp(): Promise<void> {
    if (consumeFeedStale()) return resume()
    const underWay = lastLoad
    await underWay
    // A list that is being read would lose the reader's place for nothing, unless the line was down.
    const mayBeReplaced = hasMissed(loadBegan, ['gap'], true) || !shownListing(feed)?.activities.length
    if (feed.failed && mayBeReplaced && lastLoad === underWay) return resume()
    await readNews()
  }

  return {
    /** Where the user lives, for a search without the device's position. */
    setHome(next: typeof home): void {
      home = next
    },

    open(): void {
      void showStored()
      void load()
    },

    close(): void {
      clearTimeout(typing)
      startLoad()
    },

    /** The user is back at the tab. */
    async focus(): Promise<void> {
      const prefs = await loadPrefs()
      change({ timePrefs: prefs.timePrefs })
      const hasOtherRadius = searchedMeters !== undefined && searchedMeters !== radiusMeters(prefs)
      await (hasOtherRadius ? resume() : catchUp())
    },

    catchUp,
    resume,
    load: (): Promise<void> => load(),
    loadMore,

    search(searchText: string): void {
      if (searchText === feed.searchText) return
      change({ searchText, failed: false, ...(!searchText.trim() && { found: undefined }) })
      clearTimeout(typing)
      typing = setTimeout(load, TYPING_PAUSE_MS)
    },

    async applyFilters(filters: FeedFilters): Promise<void> {
      change({ filters, failed: false })
      await saveFeedFilters(filters)
      await load()
    },

    chooseCategory: (category: CategoryChoice): void => change({ category }),

    hide(activityId: string): void {
      change({ hiddenIds: [...feed.hiddenIds, activityId] })
      void storedHidden.edit(ids => [...ids, activityId])
    },

    /** Reads one meeting again, whose changes nobody tells to strangers. */
    refresh(activityId: string): Promise<unknown> {
      noteUnread(activityId)
      return readNews()
    },
  }
}
