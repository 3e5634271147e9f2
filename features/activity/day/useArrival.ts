/** A guest's way to a meeting that has begun: a word to the chat, then the check-in. */
import { useState } from 'react'

import { writeToChat } from '@/lib/activities/api'
import { checkIn, notifyNotCheckedIn } from '@/lib/activities/checkIn'
import { useBusy } from '@/lib/async/useBusy'
import { notify } from '@/ui/toast/toast'

export function useArrival(activityId: string) {
  // Both calls may run at once. With one mark for the two, the first answer would free the other's button.
  const [isCheckingIn, whileCheckingIn] = useBusy()
  const [onWay, setOnWay] = useState<'untold' | 'sending' | 'sent'>('untold')

  const sayHere = () => whileCheckingIn(() => checkIn(activityId, { method: 'manual' })).catch(notifyNotCheckedIn)

  const sayOnWay = async () => {
    setOnWay('sending')
    try {
      await writeToChat(activityId, 'Я в пути')
      setOnWay('sent')
    } catch {
      notify('Не отправилось', 'Сообщение в чат не ушло. Попробуйте ещё раз.')
      setOnWay('untold')
    }
  }

  return { isCheckingIn, onWay, sayHere, sayOnWay }
}
