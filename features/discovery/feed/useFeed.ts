import { useEffect, useMemo, useRef, useState } from 'react'

import { useAuth } from '@/lib/account/session'
import { type FeedFilters, loadPrefs, radiusMeters, saveFeedFilters } from '@/lib/activities/feed/prefs'
import { consumeFeedStale } from '@/lib/activities/feed/stale'
import { groupWeek, isMine } from '@/lib/activities/feed/weekPlan'
import { doubtMine, useMyNext } from '@/lib/activities/mine'
import { renewed, useChangedActivities } from '@/lib/activities/useChangedActivities'
import { useOnReturn } from '@/lib/async/focus'
import { useLoad, usePull } from '@/lib/async/useLoad'
import { usePages } from '@/lib/async/usePages'
import { useRetry } from '@/lib/async/useRetry'
import { askAfterPause } from '@/lib/async/waiting'
import { feedGeoNotice } from '@/lib/geo/locationChoice'

import { type CategoryChoice, chosenActivities, DEFAULT_FEED_FILTERS } from './feedFilters'
import { type Asked, loadChoices, loadFeed, loadStoredWeek, storeHidden, storeWeek, withOwn } from './loadFeed'

const TYPING_PAUSE_MS = 350

/** The meetings around the user, or those that a search finds, and what can be done about them. */
export function useFeed() {
  const { user } = useAuth()
  const [searchText, search] = useState('')
  const [searched, setSearched] = useState('')
  /** Since the start; until then those of the last time hold. */
  const [chosen, choose] = useState<FeedFilters>()
  const [lastAsked, setLastAsked] = useState<Asked>()
  const [category, chooseCategory] = useState<CategoryChoice>('all')
  const kept = useLoad(loadChoices, [], { once: true })
  const hasAsked = useRef(false)

  const text = searchText.trim()
  useEffect(() => askAfterPause(TYPING_PAUSE_MS, async () => text, setSearched), [text])

  const load = (q: string, cursor?: string) => {
    // On Android the question for the position itself ends in a return to the app, and so in the next load.
    const mayAsk = !hasAsked.current
    hasAsked.current = true
    return loadFeed({ home: user, q, filters: chosen, mayAsk }, cursor)
  }
  const choice = [chosen?.when, chosen?.access]
  // Besides, a list that could not be renewed hears of a line that is back.
  const renewal = { onResume: true, hears: [] }
  const week = usePages(cursor => load('', cursor), choice, {
    ...renewal,
    enabled: searched === '',
    stored: () => loadStoredWeek(chosen),
    onLoaded: storeWeek,
  })
  const found = usePages(cursor => load(text, cursor), [text, ...choice], {
    ...renewal,
    enabled: text !== '' && text === searched,
    onLoaded: answer => setLastAsked(answer.asked),
  })
  const list = text ? found : week
  const { data, reload, retry, loadMore, loadingMore, lacksPage } = list
  const hasFailed = list.error !== undefined
  const failed = hasFailed && !data?.items.length
  const asked = (data ?? week.data)?.asked ?? lastAsked

  // Another load takes the reader back to the first page: only new meetings and another radius are worth that.
  const prefs = useLoad(loadPrefs, [], {
    onFocus: true,
    hears: ['feed'],
    onLoaded(latest) {
      const isOther = asked && asked.radius !== radiusMeters(latest)
      if (consumeFeedStale() || isOther) void reload()
    },
  })
  // Of a day of which only the user's own are known, the others are still missing.
  useRetry(reload, failed || (hasFailed && data?.loadedAt === undefined))
  // Before, the week itself asks for them.
  const mine = useMyNext(week.data !== undefined)

  const since = useChangedActivities()
  // Those of the list that is shown, where there is one.
  const filters = chosen ?? asked?.filters ?? kept.data?.filters ?? DEFAULT_FEED_FILTERS
  const { when } = filters
  const hasOwn = data !== undefined && !text
  const loadedAt = data?.loadedAt ?? undefined
  // What was searched for around the user comes nearest first.
  const timePrefs = (!(text && asked?.usedDevice) && prefs.data?.timePrefs) || null
  // At its end, the list asks for the next page whenever it gets another array: a failure must not count as one.
  const activities = useMemo(() => {
    const listed = data?.items ?? []
    // Under a chosen day the user's own lead. One that they join now stays under their finger.
    const firstIds = hasOwn && when !== 'any' ? listed.filter(isMine).map(({ id }) => id) : []
    const shown = renewed(listed, since(0), () => true)
    return chosenActivities(shown, { when, loadedAt, timePrefs, hiddenIds: kept.data?.hiddenIds ?? [], firstIds })
  }, [data, since, hasOwn, when, loadedAt, timePrefs, kept.data])

  // The user's own that come later join the list, and stay in it as the others do.
  const { amend, askedAt: weekAskedAt } = week
  useEffect(() => {
    if (hasOwn) amend(shown => withOwn(shown, mine.data, when))
  }, [amend, weekAskedAt, hasOwn, mine.data, when])
  /** Without others, it hangs on them whether there is anything to show. */
  const rest = hasOwn && activities.length === 0 ? mine.state : 'ready'

  // Where others are listed, it would cost the reader's place.
  useOnReturn(() => hasOwn && groupWeek(activities).days.length === 0 && void reload())

  const pull = usePull(() => {
    hasAsked.current = false
    doubtMine()
    void (rest === 'failed' ? mine.retry() : mine.reload())
    return failed ? retry() : reload()
  })

  return {
    searchText,
    search,
    filters,
    /** What the user asks of the service. */
    question: JSON.stringify([text, filters]),
    applyFilters(next: FeedFilters): Promise<void> {
      if (JSON.stringify(next) !== JSON.stringify(filters)) choose(next)
      // The page would jump without what it says of the place.
      setLastAsked(asked)
      return saveFeedFilters(next)
    },
    /** Narrows the full list, without asking the service. */
    category,
    chooseCategory,
    hide(id: string): void {
      kept.update(({ filters: last, hiddenIds }) => ({ filters: last, hiddenIds: [...hiddenIds, id] }))
      storeHidden(id)
    },

    activities,
    loadedAt,
    loadMore,
    /** The next page, or what the device hasn't kept. */
    loadingMore: loadingMore || (list.askedAt === 0 && !hasFailed),
    lacksPage,
    /** The list asks for a further page at its end. */
    hasMore: !!data?.nextCursor && !lacksPage,
    /** There are no further pages. Of a stored week nobody knows. */
    isWhole: data?.nextCursor === null,
    /** There is no answer to what the user asks yet. */
    loading: list.state === 'loading' || kept.state === 'loading' || rest === 'loading',
    /** There has been a list, or a choice of what it shows. */
    hasBegun: week.data !== undefined || chosen !== undefined,
    /** There is nothing to show, as the last load failed. */
    failed: failed || rest === 'failed',
    /** What is shown could not be renewed. */
    stale: !failed && (hasFailed || (hasOwn && rest === 'ready' && mine.error !== undefined)),
    pull,
    /** Says where the meetings are, when that is not around the user; their distances mean nothing then. */
    geoNotice: feedGeoNotice(asked?.usedDevice ?? null, user?.city, asked?.cityFound ?? true),
  }
}

export type FeedView = ReturnType<typeof useFeed>
