/** Whether a past meeting comes again: a guest's word to the host, and the end of a series. */
import { useState } from 'react'

import { stopSeries } from '@/lib/activities/after/recaps'
import { writeToChat } from '@/lib/activities/api'
import { CHECK_CONNECTION } from '@/lib/client/problems'
import { askUser } from '@/lib/device/dialogs/askUser'
import { notify } from '@/ui/toast/toast'

const PROPOSAL = 'Было здорово! Соберёмся так же ещё раз — через неделю в то же время?'

/** A guest's proposal to meet again, written to the meeting's chat. */
export function useRepeatProposal(activityId: string) {
  const [state, setState] = useState<'unsent' | 'sending' | 'sent'>('unsent')

  const proposeRepeat = async () => {
    setState('sending')
    try {
      await writeToChat(activityId, PROPOSAL)
      setState('sent')
      notify('Предложили в чате встречи', 'Хозяин увидит сообщение и сможет повторить встречу в один тап.')
    } catch {
      setState('unsent')
      notify('Не отправилось', CHECK_CONNECTION)
    }
  }

  return { state, proposeRepeat }
}

export async function askToStopSeries(activityId: string): Promise<void> {
  const agreed = await askUser({
    title: 'Остановить серию?',
    message: 'Новые встречи перестанут заводиться сами. Уже заведённые останутся.',
    confirm: 'Остановить',
    danger: true,
  })
  if (!agreed) return
  await stopSeries(activityId).then(
    () => notify('Серия остановлена'),
    () => notify('Не получилось', CHECK_CONNECTION),
  )
}
