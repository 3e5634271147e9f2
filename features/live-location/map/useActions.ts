/** What the user can tell the others from the live map. */
import { useState } from 'react'

import { writeToChat } from '@/lib/activities/api'
import { checkIn, hadCheckedIn, notifyNotCheckedIn } from '@/lib/activities/checkIn'
import { notifyFailure } from '@/lib/client/problems'
import { enableTracking } from '@/lib/location/api'
import { notify } from '@/ui/toast/toast'

import type { LiveMapData } from './useLiveMap'

type Action = 'ask' | 'here' | 'way'

export type Actions = ReturnType<typeof useActions>

export function useActions(id: string, { markArrived, pollAgain }: Pick<LiveMapData, 'markArrived' | 'pollAgain'>) {
  const [busy, setBusy] = useState<Action>()

  const busyWith = (action: Action, work: Promise<void>) => {
    setBusy(action)
    // Clears only its own mark: if "way" starts while "here" is still running, the end of "here"
    // leaves "way" busy.
    return work.finally(() => setBusy(current => (current === action ? undefined : current)))
  }

  // Both outcomes are handled here, so a failed check-in ends in a notice and not in a rejected
  // promise for the caller.
  const arrive = () =>
    checkIn(id, { method: 'manual' }).then(
      () => {
        markArrived()
        notify('Вы на месте', 'Участники это видят.')
      },
      error => {
        // A failure can also mean that the user had checked in before. They are marked as arrived
        // then too, and the set of ids in useLiveMap keeps them from counting twice.
        if (hadCheckedIn(error)) markArrived()
        notifyNotCheckedIn(error)
      },
    )

  const say = (text: string) =>
    writeToChat(id, text).then(
      () => notify('Отправили в чат', text),
      () => notify('Не отправилось', 'Сообщение в чат не ушло. Попробуйте ещё раз.'),
    )

  // Polls at once, because the map learns from the poll's answer whether tracking is still off.
  const enable = () => enableTracking(id).then(pollAgain, error => notifyFailure('Не удалось включить', error))

  return {
    busy,
    sayHere: () => busyWith('here', arrive()),
    sayOnMyWay: () => busyWith('way', say('Я в пути')),
    askWhoIsComing: () => busyWith('ask', say('Кто уже едет?')),
    enableTracking: () => busyWith('ask', enable()),
  }
}
