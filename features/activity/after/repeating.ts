/** Whether a past meeting comes again: a guest's word to the host, and the end of a series. */
import { useRef, useState } from 'react'

import { stopSeries } from '@/lib/activities/recaps'
import { CHECK_CONNECTION } from '@/lib/client/problems'
import { newClientMessageId } from '@/lib/client/requests'
import { askUser } from '@/lib/device/dialogs/askUser'
import { notify } from '@/ui/toast/toast'

import { writeToChat } from '../api'

const PROPOSAL = 'Было здорово! Соберёмся так же ещё раз — через неделю в то же время?'

/** A guest's proposal to meet again, written to the meeting's chat. */
export function useRepeatProposal(activityId: string) {
  const [state, setState] = useState<'unsent' | 'sending' | 'sent'>('unsent')
  // A send that seemed to fail may have arrived: under the same id the next try is no second message.
  const messageId = useRef<string>(undefined)

  const proposeRepeat = async () => {
    const id = messageId.current ?? newClientMessageId()
    messageId.current = id
    setState('sending')
    try {
      await writeToChat(activityId, PROPOSAL, id)
      messageId.current = undefined
      setState('sent')
      notify('Предложили в чате встречи', 'Хозяин увидит сообщение и сможет повторить встречу в один тап.')
    } catch {
      setState('unsent')
      notify('Не отправилось', CHECK_CONNECTION)
    }
  }

  return { state, proposeRepeat }
}

export async function askToStopSeries(activityId: string, onStopped: () => void): Promise<void> {
  const agreed = await askUser({
    title: 'Остановить серию?',
    message: 'Новые встречи перестанут заводиться сами. Уже заведённые останутся.',
    confirm: 'Остановить',
    danger: true,
  })
  if (agreed) await stopSeries(activityId).then(onStopped, () => notify('Не получилось', CHECK_CONNECTION))
}
