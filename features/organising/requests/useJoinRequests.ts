/** The requests to join an activity, and the host's answers. Each answer ends with the list as the service has it. */
import { useState } from 'react'

import { getActivity } from '@/lib/activities/api'
import { answerRequest, changeSettings, type Decision, listRequests } from '@/lib/activities/organising'
import { useBusy } from '@/lib/async/useBusy'
import { useLoad } from '@/lib/async/useLoad'
import { useRetry } from '@/lib/async/useRetry'
import { withinTime } from '@/lib/async/waiting'
import { isNotFound, isRefusal, isUnanswered, LOOK_MS, WRITE_TIMEOUT_MS } from '@/lib/client/api'
import { CHECK_CONNECTION, notifyRefusal, TRY_AGAIN } from '@/lib/client/problems'
import { ifAnswered } from '@/lib/client/whatBecameOf'
import type { JoinRequest } from '@/lib/records'
import { notify } from '@/ui/toast/toast'

/** One after another, so that the last seats go to those who asked first. Whose approval fails goes on waiting. */
async function approveAll(activityId: string, known: readonly JoinRequest[]): Promise<void> {
  // More may have asked since the list was loaded, and nobody would answer them any more.
  const waiting = (await ifAnswered(listRequests(activityId))) ?? known
  for (const { id } of waiting) {
    // On a dead line each of the others would take as long.
    if (await answerRequest(activityId, id, 'approve').then(() => false, isUnanswered)) break
  }
}

export type JoinRequests = ReturnType<typeof useJoinRequests>

export function useJoinRequests(id: string) {
  const list = useLoad(() => listRequests(id), [id], { onFocus: true, hears: ['gap'] })
  // Read right after a change, the service may say no more of approval, and the switch would be gone.
  const activity = useLoad(() => getActivity(id), [id], { onFocus: true, once: true })
  useRetry(activity.reload, activity.state === 'failed' && !isRefusal(activity.error))
  const { requiresApproval, status } = activity.data ?? {}
  const [busyIds, setBusyIds] = useState<string[]>([])
  const [switching, whileSwitching] = useBusy()
  const waiting = list.data ?? []

  const decideRequest = async ({ id: userId, name }: JoinRequest, decision: Decision) => {
    setBusyIds(ids => [...ids, userId])
    try {
      await answerRequest(id, userId, decision)
      list.update(requests => requests.filter(request => request.id !== userId))
      notify(decision === 'approve' ? 'Заявка одобрена' : 'Заявка отклонена', name)
    } catch (error) {
      notifyRefusal('Не удалось обработать заявку', error, TRY_AGAIN)
    }
    setBusyIds(ids => ids.filter(busyId => busyId !== userId))
  }

  const setAcceptEveryone = (on: boolean) =>
    whileSwitching(async () => {
      try {
        await changeSettings(id, { requiresApproval: !on })
        activity.update(before => ({ ...before, requiresApproval: !on }))
        if (!on) return
        // They may take long, one by one.
        await withinTime(approveAll(id, waiting), WRITE_TIMEOUT_MS + LOOK_MS, undefined)
        notify('Принимаем всех сразу', 'Новые люди будут присоединяться без вашего ответа.')
      } catch {
        notify('Не удалось переключить', CHECK_CONNECTION)
      }
    })

  return {
    list,
    isGone: status === 'cancelled' || status === 'completed' || isNotFound(list.error),
    waiting,
    busyIds,
    decideRequest,
    requiresApproval,
    /** The activity says nothing of approval: it has no switch for it. */
    lacksApproval: activity.state === 'ready' && requiresApproval == null,
    switching,
    setAcceptEveryone,
  }
}
