/** What the viewer does about an activity: joins, leaves, confirms. The service decides, the page loads the outcome. */
import { useRouter } from 'expo-router'
import { useState } from 'react'

import { confirmAfterJoin, confirmOnJoin, joinFollowUp, offerDebrief, tellOfQueue } from '@/lib/activities/joining'
import { changeMembership, type JoinAnswer, type MembershipAction } from '@/lib/activities/membership'
import { meetingPhase } from '@/lib/activities/phases'
import { leaveQuestion } from '@/lib/activities/texts'
import { useBusy } from '@/lib/async/useBusy'
import { notifyRefusal } from '@/lib/client/problems'
import type { Activity } from '@/lib/records'
import type { SheetQuestion } from '@/ui/sheets/useQuestion'

interface Options {
  activity: Activity
  /** The invitation that brought the viewer here. */
  guestRef?: string
  /** Loads the activity again. */
  reload: () => Promise<void>
  ask: (question: SheetQuestion) => void
}

export type Membership = ReturnType<typeof useMembership>

export function useMembership({ activity, guestRef, reload, ask }: Options) {
  const router = useRouter()
  const [busy, whileBusy] = useBusy()
  const [hasJustJoined, setHasJustJoined] = useState(false)
  const [hasLeft, setHasLeft] = useState(false)

  const followUp = async (answer: JoinAnswer) => {
    const status = joinFollowUp(answer)
    if (status === 'waitlisted') tellOfQueue()
    if (status !== 'joined') return
    setHasJustJoined(true)
    if (confirmOnJoin(meetingPhase(activity.startsAt, activity.endsAt), status)) await confirmAfterJoin(activity.id)
  }

  const run = (action: MembershipAction) =>
    whileBusy(async () => {
      try {
        const answer = await changeMembership(activity.id, action, guestRef)
        setHasLeft(action === 'leave')
        if (action === 'join') await followUp(answer)
      } catch (error) {
        if (!offerDebrief(error, route => router.push(route))) {
          const title = action === 'leave' ? 'Не получилось выйти' : 'Не получилось записаться'
          notifyRefusal(title, error, 'Нет связи с сервером.')
        }
      }
      await reload()
    })

  const leaveAtOnce = () => run('leave')

  return {
    /** One of the actions is under way. */
    busy,
    join: () => run('join'),
    confirm: () => run('confirm'),
    leaveAtOnce,
    /** Asks first when others already count on the viewer. */
    leave: () => {
      const question = leaveQuestion(activity)
      if (!question) return leaveAtOnce()
      ask({ ...question, confirm: 'Отдать место', onConfirm: leaveAtOnce })
    },
    leaveQueue: () =>
      ask({
        title: 'Выйти из очереди?',
        message: 'Место в очереди не сохранится: встать снова можно только в конец.',
        confirm: 'Выйти из очереди',
        onConfirm: leaveAtOnce,
      }),
    /** The viewer has given up the seat, the request or the place in the queue. */
    hasLeft,
    hasJustJoined,
    /** The viewer has read what comes next. */
    finishJoining: () => setHasJustJoined(false),
  }
}
