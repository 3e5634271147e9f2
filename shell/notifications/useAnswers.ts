/** The answers given in the inbox's rows, from the press of a button to the words that take its place. */
import { router } from 'expo-router'
import { useState } from 'react'

import { offerDebrief } from '@/lib/activities/joining'
import { leaveQuestion } from '@/lib/activities/texts'
import { useBusy } from '@/lib/async/useBusy'
import { ApiError } from '@/lib/client/api'
import { askUser } from '@/lib/device/dialogs/askUser'
import { acceptCircleRequest, declineCircleRequest } from '@/lib/people/circle'
import type { Activity, Notification } from '@/lib/records'

import { problemText } from './problemText'
import { runRowAction } from './rowActions'
import { circleRequestId, notificationActions, type RowAction } from './rules'

export interface Choice {
  label: string
  /** Spoken in place of the label. */
  spoken?: string
  /** Shown while the answer is on its way. */
  busyLabel?: string
  testID?: string
  onPress: () => void
}

export type Answer =
  | { state: 'running' }
  /** For the answer to another notification. */
  | { state: 'waiting' }
  | { state: 'done'; text: string }
  /** The buttons stay for another try. */
  | { state: 'failed'; text: string }

const WAITING: Answer = { state: 'waiting' }

function circleFailure(error: unknown): Answer {
  const status = error instanceof ApiError ? error.status : undefined
  if (status === 404) return { state: 'done', text: 'Заявки уже нет' }
  if (status === 400) return { state: 'done', text: 'На заявку уже ответили' }
  return { state: 'failed', text: problemText(error, 'Не удалось ответить.') }
}

/** Two notifications about one circle request share its answer. */
const keyOf = (item: Notification): string => circleRequestId(item) ?? item.id

interface Inbox {
  meetingOf: (item: Notification) => Activity | undefined
  /** Shows the page of a notification that can't be answered here: there it can be, too. */
  open: (item: Notification) => void
}

export function useAnswers({ meetingOf, open }: Inbox) {
  const [answers, setAnswers] = useState<Partial<Record<string, Answer>>>({})
  const [isActing, whileActing] = useBusy()

  const setAnswer = (item: Notification, answer?: Answer) => {
    const key = keyOf(item)
    setAnswers(all => ({ ...all, [key]: answer }))
  }

  const act = async (item: Notification, action: RowAction) => {
    if (action.key === 'cant_go') {
      const activity = meetingOf(item)
      if (!activity) return open(item)
      const question = leaveQuestion(activity)
      if (question && !(await askUser({ ...question, danger: true }))) return
    }
    setAnswer(item, { state: 'running' })
    try {
      setAnswer(item, { state: 'done', text: await runRowAction(item, action) })
    } catch (error) {
      setAnswer(item)
      if (!offerDebrief(error, route => router.push(route))) open(item)
    }
  }

  const answerRequest = async (item: Notification, send: () => Promise<void>, done: string) => {
    setAnswer(item, { state: 'running' })
    try {
      await send()
      setAnswer(item, { state: 'done', text: done })
    } catch (error) {
      setAnswer(item, circleFailure(error))
    }
  }

  const choicesFor = (item: Notification): Choice[] => {
    const requestId = circleRequestId(item)
    if (!requestId) {
      return notificationActions(item).map(action => ({
        label: action.label,
        busyLabel: '…',
        testID: `notif-${action.key}`,
        onPress: () => whileActing(() => act(item, action)),
      }))
    }
    const spoken = (label: string) => item.actor && `${label} заявку: ${item.actor.name}`
    return [
      {
        label: 'Принять',
        spoken: spoken('Принять'),
        busyLabel: 'Отвечаем…',
        onPress: () => answerRequest(item, () => acceptCircleRequest(requestId), 'Заявка принята'),
      },
      {
        label: 'Отклонить',
        spoken: spoken('Отклонить'),
        onPress: () => answerRequest(item, () => declineCircleRequest(requestId), 'Заявка отклонена'),
      },
    ]
  }

  /** One answer at a time in the whole list; the circle's go by themselves. */
  const answerTo = (item: Notification) =>
    answers[keyOf(item)] ?? (isActing && notificationActions(item).length > 0 ? WAITING : undefined)

  return { answerTo, choicesFor }
}
