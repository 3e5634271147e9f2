/** What the viewer does about an activity: joins, leaves, confirms. The service decides, the page loads the outcome. */
import { useRouter } from 'expo-router'
import { useState } from 'react'

import { confirmOnEve, joinActivity, offerDebrief } from '@/lib/activities/joining'
import { changeMembership } from '@/lib/activities/membership'
import { leaveQuestion } from '@/lib/activities/texts'
import type { ReadyActivity } from '@/lib/activities/useActivity'
import { useBusy } from '@/lib/async/useBusy'
import { path } from '@/lib/client/api'
import { asOneChange } from '@/lib/client/changes'
import { notifyRefusal } from '@/lib/client/problems'
import { nextMoment } from '@/lib/client/requests'
import type { Activity } from '@/lib/records'
import type { SheetQuestion } from '@/ui/sheets/useQuestion'

interface Options {
  activity: Activity
  /** The invitation that brought the viewer here. */
  guestRef?: string
  record: Pick<ReadyActivity, 'reload' | 'set' | 'askedAt'>
  ask: (question: SheetQuestion) => void
}

export type Membership = ReturnType<typeof useMembership>

export function useMembership({ activity, guestRef, record, ask }: Options) {
  const router = useRouter()
  const [busy, whileBusy] = useBusy()
  const [hasJustJoined, setHasJustJoined] = useState(false)
  const [leftAt, setLeftAt] = useState(0)

  /** Shows the record that `act` has read, or else loads it. */
  const run = (act: () => Promise<Activity | void>, failure: string) =>
    whileBusy(async () => {
      try {
        const read = await asOneChange(path`/activities/${activity.id}/membership`, act)
        if (read) record.set(read)
        else await record.reload()
      } catch (error) {
        // The page loads by itself what has become of it.
        if (!offerDebrief(error, route => router.push(route))) notifyRefusal(failure, error, 'Нет связи с сервером.')
      }
    })

  const join = async () => {
    const status = await joinActivity(activity.id, { guestRef })
    setHasJustJoined(status === 'joined')
    return confirmOnEve(activity, status)
  }

  const leave = async () => {
    await changeMembership(activity.id, 'leave')
    setLeftAt(nextMoment())
  }
  const leaveAtOnce = () => run(leave, 'Не получилось выйти')

  return {
    /** One of the actions is under way. */
    busy,
    join: () => run(join, 'Не получилось записаться'),
    confirm: () => run(() => changeMembership(activity.id, 'confirm'), 'Ответ «приду» не дошёл'),
    leaveAtOnce,
    /** Asks first when others already count on the viewer, or when there may be no simple way back. */
    leave: () => {
      const question = leaveQuestion(activity)
      if (!question) return leaveAtOnce()
      ask({ ...question, onConfirm: leaveAtOnce })
    },
    leaveQueue: () =>
      ask({
        title: 'Выйти из очереди?',
        message: 'Место в очереди не сохранится: встать снова можно только в конец.',
        confirm: 'Выйти из очереди',
        onConfirm: leaveAtOnce,
      }),
    /** The viewer has left, and the service has shown them nothing since. */
    hasLeft: leftAt > record.askedAt,
    /** The viewer has got a seat, and hasn't read yet what comes next. */
    hasJustJoined,
    finishJoining: () => setHasJustJoined(false),
  }
}
