import { useEffect, useMemo, useState } from 'react'

import { useAuth } from '@/lib/account/session'
import { readings, readSince, renewed } from '@/lib/activities/useChangedActivities'
import { useOnReturn, useWhileFocused } from '@/lib/async/focus'
import { useStore } from '@/lib/async/store'
import { usePull } from '@/lib/async/useLoad'
import { useRetry } from '@/lib/async/useRetry'
import { watchRecords } from '@/lib/client/changes'
import { useRefetchOnResume } from '@/lib/client/network'
import { feedGeoNotice } from '@/lib/geo/locationChoice'
import type { Activity } from '@/lib/records'

import { createFeed, EMPTY_FEED, isOwn, questionOf, shownListing } from './createFeed'
import { chosenActivities, hasActiveFilters } from './feedFilters'

/** The meetings around the user and what can be done about them; loaded again whenever the user is back. */
export function useFeed() {
  const { user } = useAuth()
  const [feed, setFeed] = useState(EMPTY_FEED)
  const [actions] = useState(() => createFeed(setFeed))
  const pull = usePull(actions.load)
  const country = user?.country
  const city = user?.city

  useEffect(() => actions.setHome({ country, city }), [actions, country, city])
  useEffect(() => {
    actions.open()
    return actions.close
  }, [actions])
  useOnReturn(actions.focus)
  useWhileFocused(() => watchRecords(() => ['activities', 'feed', 'gap'], actions.catchUp))
  useRefetchOnResume(actions.resume)

  const listing = shownListing(feed)
  const pageFailure = listing?.pageFailure
  // The list asks once each time that the user comes to its end, and they may stay there.
  useRetry(actions.loadMore, pageFailure === 'lost')
  const loaded = listing?.activities
  const hasNothing = !loaded?.length
  useRetry(actions.catchUp, feed.isBehind || (feed.failed && hasNothing))
  const { category, timePrefs, hiddenIds } = feed
  const { when } = feed.filters
  const { loadedAt, askedAt } = listing ?? {}
  const known = useStore(readings)
  const isWeek = listing !== undefined && listing === feed.week && !hasActiveFilters(feed.filters)
  // At its end, the list asks for the next page whenever it gets another array: a failure must not count as one.
  const activities = useMemo(() => {
    // A word or a filter might rule it out.
    const comes = isWeek ? (activity: Activity) => isOwn(activity, loadedAt ?? undefined) : undefined
    const shown = renewed(loaded ?? [], readSince(askedAt, known), () => true, comes)
    return chosenActivities(shown, { when, loadedAt, category, timePrefs, hiddenIds })
  }, [loaded, askedAt, known, isWeek, when, loadedAt, category, timePrefs, hiddenIds])
  return {
    ...feed,
    ...actions,
    question: questionOf(feed),
    activities,
    loadedAt,
    loadingMore: listing?.loadingMore ?? false,
    lacksPage: pageFailure !== undefined,
    /** The list asks for a further page at its end. */
    hasMore: !!listing?.next && !pageFailure,
    /** There is no answer to what the user asks yet. */
    loading: !listing && !feed.failed,
    /** There is nothing to show, as the last load failed. */
    failed: feed.failed && hasNothing,
    /** What is shown could not be renewed. */
    stale: feed.failed && !hasNothing,
    pull,
    /** Says where the meetings are, when that is not around the user; their distances mean nothing then. */
    geoNotice: feedGeoNotice(feed.usedDevice, city, feed.cityFound),
  }
}

export type FeedView = ReturnType<typeof useFeed>
