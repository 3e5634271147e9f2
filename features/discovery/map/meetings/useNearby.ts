import { router } from 'expo-router'

import { joinFromList } from '@/lib/activities/joining'
import { listNearby } from '@/lib/activities/onMap'
import { useLoad } from '@/lib/async/useLoad'
import type { Activity, Coordinates } from '@/lib/records'

import { afterJoin } from './meetingRules'

const NONE: Activity[] = []

/** The meetings around a point, once that is known, and joining them. A failure leaves none. */
export function useNearby(center: Coordinates | undefined) {
  const list = useLoad(() => listNearby(center!), [center?.lat, center?.lng], {
    enabled: center !== undefined,
    revision: center,
  })
  const { update } = list

  const onJoin = async (activity: Activity) => {
    const answer = await joinFromList(activity, router.push)
    if (!answer) return
    update(items => items.map(item => (item.id === activity.id ? afterJoin(item, answer.status) : item)))
  }

  return { nearby: list.data ?? NONE, loadingNearby: list.state === 'loading', onJoin }
}
