import { router } from 'expo-router'
import { useCallback, useState } from 'react'

import { watchSession } from '@/lib/account/deviceWipe'
import { joinFromList } from '@/lib/activities/joining'
import { showAtOnce } from '@/lib/activities/known'
import { findNearby, listNearby, type Nearby } from '@/lib/activities/onMap'
import { joinStatusOf, withStatus } from '@/lib/activities/rules'
import { type ChangedActivities, renewed } from '@/lib/activities/useChangedActivities'
import { useSearch } from '@/lib/async/search'
import { useLoad } from '@/lib/async/useLoad'
import { withoutKnown } from '@/lib/async/usePages'
import type { Activity, Coordinates, JoinStatus } from '@/lib/records'

import { GOOD_FOR_MS, isOnMap } from './meetingRules'

const NONE: Nearby = { items: [], isWhole: true }
const JOINED: Record<JoinStatus, string> = {
  joined: 'Вы идёте',
  pending: 'Заявка отправлена',
  waitlisted: 'Вы в очереди',
}

/** The meetings around a point, once that is known, with those that the user looks for by name, and joining them. */
export function useNearby(center: Coordinates | undefined, typed: string, since: ChangedActivities) {
  const list = useLoad<Nearby>(
    (signal, showPart) => listNearby(center!, signal, showPart),
    [center?.lat, center?.lng],
    { enabled: center !== undefined, hears: ['feed'], goodForMs: GOOD_FOR_MS },
  )
  const { items, isWhole } = list.data ?? NONE
  // Another function would ask again.
  const find = useCallback((q: string) => findNearby(center!, q), [center])
  const search = useSearch(isWhole === false ? typed : '', find)
  const retry = list.data ? list.reload : list.retry

  const [joinedId, setJoinedId] = useState('')
  const onJoin = async (activity: Activity) => {
    const isSameSession = watchSession()
    const answer = await joinFromList(activity, router.push)
    if (!answer || !isSameSession()) return
    showAtOnce(withStatus(activity, answer.status))
    setJoinedId(activity.id)
  }

  const nearby = renewed([...items, ...withoutKnown(search.found ?? [], items)], since(list.askedAt), isOnMap)
  const joined = nearby.find(({ id }) => id === joinedId)
  const status = joined && joinStatusOf(joined)

  return {
    nearby,
    /** More may come. */
    loadingNearby: list.state === 'loading' || isWhole === undefined || search.loading,
    /** Absent unless the last load has failed. */
    retryNearby: list.error !== undefined ? retry : search.failed ? async () => search.retry() : undefined,
    onJoin,
    /** What the last join has done: the eye sees its button go. */
    joined: status && `${JOINED[status]}: ${joined.title}`,
  }
}
