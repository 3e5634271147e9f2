/** Joining and leaving the meetings at a place. One join runs at a time, from a card or from the bottom button. */
import { router } from 'expo-router'

import { joinFromList } from '@/lib/activities/joining'
import { changeMembership } from '@/lib/activities/membership'
import { useBusy } from '@/lib/async/useBusy'
import { notifyFailure } from '@/lib/client/problems'
import type { Activity } from '@/lib/records'

export type Joining = ReturnType<typeof useJoining>

export function useJoining(reload: () => Promise<void>) {
  const [busy, whileBusy] = useBusy()

  const join = async (activity: Activity) => {
    if (busy) return
    await whileBusy(async () => {
      // Busy until the list is read again: the button would offer the same meeting once more.
      if (await joinFromList(activity, router.push)) await reload()
    })
  }

  const leave = ({ id }: Activity) =>
    changeMembership(id, 'leave').then(reload, () => notifyFailure('Не удалось отменить участие'))

  return { busy, join, leave }
}
