import { useState } from 'react'

import { notify } from '@/ui/toast/toast'

import { unlessSilent } from '../client/whatBecameOf'
import type { Activity } from '../records'
import { getActivity, writeToChat } from './api'

/** The host's reminder to the whole chat. It tells of the meeting as it is now: another organiser may have moved it. */
export function useGuestReminder(activityId: string, textOf: (activity: Activity) => string) {
  const [isSent, setIsSent] = useState(false)

  const remind = async () => {
    setIsSent(true)
    try {
      await writeToChat(activityId, textOf(await unlessSilent(getActivity(activityId))))
    } catch {
      setIsSent(false)
      notify('Не отправилось', 'Напоминание в чат не ушло. Попробуйте ещё раз.')
    }
  }

  return { isSent, remind }
}
