import { useEffect, useEffectEvent, useState } from 'react'

import { withoutKnown } from '@/lib/async/usePages'
import { useRetry } from '@/lib/async/useRetry'
import { type PlaceSearch, searchPlacesChecked } from '@/lib/places/api'
import type { Coordinates, Place } from '@/lib/records'

interface Surroundings {
  /** A new position searches again. */
  me: Coordinates | null
  /** Where to search; a change alone asks nothing. */
  center: Coordinates | null
  onFound: (places: Place[]) => void
}

interface Answer extends PlaceSearch {
  query: string
  attempt: number
  loadingMore?: boolean
}

/** The places for a submitted text, page by page. Unlike `usePages` it keeps the former ones until there are new. */
export function usePlaceSearch(query: string, { me, center, onFound }: Surroundings) {
  const [attempt, setAttempt] = useState(0)
  const [answer, setAnswer] = useState<Answer>({ query: '', attempt, items: [], failed: false, nextPageToken: null })

  const ask = useEffectEvent(() => searchPlacesChecked(query, center))
  const show = useEffectEvent((first: PlaceSearch) => {
    // Around a new position, on a weak line: what was found stays.
    if (first.failed && answer.query === query && answer.items.length > 0) return
    setAnswer({ ...first, query, attempt })
    onFound(first.items)
  })
  useEffect(() => {
    let outdated = false
    void ask().then(first => !outdated && show(first))
    return () => void (outdated = true)
  }, [query, attempt, me?.lat, me?.lng])

  const retryPlaces = () => setAttempt(last => last + 1)
  // Not while an attempt is under way: its answer, slow as it may be, would be dropped.
  useRetry(retryPlaces, answer.failed && answer.attempt === attempt)

  const loadingPlaces = answer.query !== query
  const loadMorePlaces = async () => {
    if (!answer.nextPageToken || answer.loadingMore || loadingPlaces) return
    const waiting = { ...answer, loadingMore: true }
    setAnswer(waiting)
    const { items, nextPageToken } = await searchPlacesChecked(query, center, answer.nextPageToken)
    const longer = { ...answer, items: [...answer.items, ...withoutKnown(items, answer.items)], nextPageToken }
    // A late page continues a list that is gone.
    setAnswer(shown => (shown === waiting ? longer : shown))
  }

  return {
    places: answer.items,
    placesFailed: answer.failed,
    loadingPlaces,
    loadingMore: !!answer.loadingMore,
    loadMorePlaces,
    retryPlaces,
  }
}
