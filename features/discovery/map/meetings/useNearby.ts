import { router } from 'expo-router'
import { useCallback } from 'react'

import { joinFromList } from '@/lib/activities/joining'
import { findNearby, listNearby, type Nearby } from '@/lib/activities/onMap'
import { withStatus } from '@/lib/activities/rules'
import { type ChangedActivities, renewed, showAtOnce } from '@/lib/activities/useChangedActivities'
import { useSearch } from '@/lib/async/search'
import { useLoad } from '@/lib/async/useLoad'
import { withoutKnown } from '@/lib/async/usePages'
import type { Activity, Coordinates } from '@/lib/records'

import { GOOD_FOR_MS, isOnMap } from './meetingRules'

const NONE: Nearby = { items: [], isWhole: true }

/** The meetings around a point, once that is known, with those that the user looks for by name, and joining them. */
export function useNearby(center: Coordinates | undefined, typed: string, since: ChangedActivities) {
  const list = useLoad<Nearby>(
    (signal, showPart) => listNearby(center!, signal, showPart),
    ['feed', center?.lat, center?.lng],
    { enabled: center !== undefined, goodForMs: GOOD_FOR_MS },
  )
  const { items, isWhole } = list.data ?? NONE
  // Another function would ask again.
  const find = useCallback((q: string) => findNearby(center!, q), [center])
  const search = useSearch(isWhole === false ? typed : '', find)
  const retry = list.data ? list.reload : list.retry

  const onJoin = async (activity: Activity) => {
    const answer = await joinFromList(activity, router.push)
    if (answer) showAtOnce(withStatus(activity, answer.status))
  }

  return {
    nearby: renewed([...items, ...withoutKnown(search.found ?? [], items)], since(list.askedAt), isOnMap),
    /** More may come. */
    loadingNearby: list.state === 'loading' || isWhole === undefined || search.loading,
    /** Absent unless the last load has failed. */
    retryNearby: list.error !== undefined ? retry : search.failed ? async () => search.retry() : undefined,
    onJoin,
  }
}
