import { router } from 'expo-router'
import { useEffect } from 'react'

import { joinFromList } from '@/lib/activities/joining'
import { listNearby } from '@/lib/activities/onMap'
import { withStatus } from '@/lib/activities/rules'
import { onActivityRead } from '@/lib/activities/useActivity'
import { useLoad } from '@/lib/async/useLoad'
import { noteChange } from '@/lib/client/changes'
import type { Activity, Coordinates, Page } from '@/lib/records'

import { GOOD_FOR_MS } from './meetingRules'

const NONE: Activity[] = []
const TOLD_ON_MAP = ['title', 'startsAt', 'lat', 'lng', 'status'] as const

/** The meetings around a point, once that is known, and joining them. */
export function useNearby(center: Coordinates | undefined) {
  const list = useLoad<Page<Activity>>(
    (signal, showPart) => listNearby(center!, signal, showPart),
    ['activities', center?.lat, center?.lng],
    { enabled: center !== undefined, goodForMs: GOOD_FOR_MS },
  )
  const { data, error, amend } = list
  useEffect(
    () =>
      onActivityRead((activityId, record) => {
        const known = data?.items.find(({ id }) => id === activityId)
        // The pins show the old record, too. Told under its own name, the open page would load again, and tell again.
        if (known && TOLD_ON_MAP.some(field => known[field] !== record?.[field]))
          noteChange('/notifications/activities')
      }),
    [data],
  )
  const retry = data ? list.reload : list.retry

  const onJoin = async (activity: Activity) => {
    const answer = await joinFromList(activity, router.push)
    if (!answer) return
    const join = (item: Activity) => (item.id === activity.id ? withStatus(item, answer.status) : item)
    // After a lost answer the list is loading already, and may give another day.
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
