/** Joining and leaving the meetings at a place. One join runs at a time, from a card or from the bottom button. */
import { router } from 'expo-router'
import { useState } from 'react'

import { changeMembership } from '@/features/activity/api'
import { joinFromList } from '@/features/activity/joining'
import { notifyFailure } from '@/lib/client/problems'
import type { Activity } from '@/lib/records'

export type Joining = ReturnType<typeof useJoining>

export function useJoining(reload: () => Promise<void>) {
  const [busy, setBusy] = useState(false)

  const join = async (activity: Activity) => {
    if (busy) return
    setBusy(true)
    // Busy until the list is read again: the button would offer the same meeting once more.
    if (await joinFromList(activity, router.push)) await reload()
    setBusy(false)
  }

  const leave = ({ id }: Activity) =>
    changeMembership(id, 'leave').then(reload, () => notifyFailure('Не удалось отменить участие'))

  return { busy, join, leave }
}
