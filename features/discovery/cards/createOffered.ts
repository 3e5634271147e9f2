/** Ready-made meetings, offered on cards where there are none: the form opens with what the card says. */
import { router } from 'expo-router'

import { momentOf, nextSameSlot, type WhenPick } from '@/lib/activities/create/times'

/** Any Thursday and any Friday: the form gets the next one. */
export const THURSDAY_MORNING: WhenPick = { day: '2026-01-01', time: { h: 8, m: 30 } }
export const FRIDAY_EVENING: WhenPick = { day: '2026-01-02', time: { h: 19, m: 0 } }

export function createOffered(title: string, { day, time }: WhenPick): void {
  const startsAt = momentOf(nextSameSlot(day, time)).toISOString()
  router.push({ pathname: '/create', params: { title, startsAt, capacity: 6 } })
}
