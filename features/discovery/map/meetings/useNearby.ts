import { router } from 'expo-router'
import { useEffect } from 'react'

import { joinFromList } from '@/lib/activities/joining'
import { listNearby } from '@/lib/activities/onMap'
import { withStatus } from '@/lib/activities/rules'
import { onActivityRead } from '@/lib/activities/useActivity'
import { useLoad } from '@/lib/async/useLoad'
import { noteNews } from '@/lib/client/changes'
import type { Activity, Coordinates, Page } from '@/lib/records'

import { GOOD_FOR_MS } from './meetingRules'

const NONE: Activity[] = []
const TOLD_ON_MAP = ['title', 'startsAt', 'lat', 'lng', 'status'] as const

/** The meetings around a point, once that is known, and joining them. */
export function useNearby(center: Coordinates | undefined) {
  const list = useLoad<Page<Activity>>(
    (signal, showPart) => listNearby(center!, signal, showPart),
    ['activities', center?.lat, center?.lng],
    { enabled: center !== undefined, revision: center, goodForMs: GOOD_FOR_MS },
  )
  const { data, error, amend } = list
  useEffect(
    () =>
      onActivityRead((activityId, record) => {
        const known = data?.items.find(({ id }) => id === activityId)
        // The pins don't know of it either.
        if (known && TOLD_ON_MAP.some(field => known[field] !== record?.[field])) noteNews({ activityId })
      }),
    [data],
  )
  const retry = data ? list.reload : list.retry

  const onJoin = async (activity: Activity) => {
    const answer = await joinFromList(activity, router.push)
    if (!answer) return
    const join = (item: Activity) => (item.id === activity.id ? withStatus(item, answer.status) : item)
    // After a lost answer the list is on its way again by now, and may give a new day.
    amend(page => ({ ...page, items: page.items.map(join) }))
  }

  return {
    nearby: data?.items ?? NONE,
    /** More may come. */
    loadingNearby: list.state === 'loading' || (!!data?.nextCursor && !error),
    /** Absent unless the last load has failed. */
    retryNearby: error === undefined ? undefined : retry,
    onJoin,
  }
}
