/** What a tap on a notification, or on one of its answer buttons, does. */
import type { Href } from 'expo-router'

import { checkIn, hadCheckedIn } from '../activities/checkIn'
import { answerNotification, changeMembership } from '../activities/membership'
import type { NotificationData, NotificationResponse } from '../device/background/notificationTypes'
import { DAY_MS } from '../durations'
import { screenFor, subjectOf } from '../notifications/targets'
import type { NotificationAction } from '../records'
import { hintActivityViewSource, trackPushOpened } from '../telemetry/analytics'

const REPLIES: Record<NotificationAction, string> = {
  here: 'Отметили — вы уже на встрече.',
  on_way: 'Хорошо, ждём вас.',
  soon: 'Хорошо, ждём через 5–10 минут.',
  going: 'Отлично, вас ждут.',
  cant_go: 'Место отдано — спасибо, что предупредили.',
}
/** The reply when the answer did not reach the service. */
export const ANSWER_FAILED = 'Не получилось — откройте встречу и ответьте там.'
/** The reply to a host who answers the phone's own reminder: there is nobody to send it to. */
export const ANSWER_UNSENT = 'Гости этого не видят — напишите им в чат встречи.'

const isAnswer = (action: string | null): action is NotificationAction =>
  action !== null && Object.keys(REPLIES).includes(action)

const textOf = (value: unknown): string => (value == null ? '' : String(value))

const readPush = (data: NotificationData) => ({
  notificationId: textOf(data.notificationId) || textOf(data.id),
  type: textOf(data.type).toLowerCase(),
  subject: subjectOf(data),
})

type Push = ReturnType<typeof readPush>

/** For notifications without an entry in the inbox: the phone's own reminders. */
async function answerActivity(action: NotificationAction, activityId: string): Promise<void> {
  if (action === 'here') await checkIn(activityId, { method: 'push' })
  if (action === 'going') await changeMembership(activityId, 'confirm')
  if (action === 'cant_go') await changeMembership(activityId, 'leave')
}

async function answer(action: NotificationAction, { notificationId, subject }: Push): Promise<string | null> {
  const { activityId = '' } = subject
  const changesSeat = action === 'going' || action === 'cant_go'
  if (changesSeat && !notificationId && !activityId) return null
  if ((action === 'on_way' || action === 'soon') && !notificationId) return ANSWER_UNSENT
  try {
    if (notificationId) await answerNotification(notificationId, action, activityId)
    else await answerActivity(action, activityId)
    return REPLIES[action]
  } catch (error) {
    return hadCheckedIn(error) ? REPLIES.here : ANSWER_FAILED
  }
}

function open({ type, subject }: Push, navigate: (route: Href) => void): void {
  const route = screenFor(type, subject)
  if (route && /^\/activity\/[^/]+$/.test(route)) hintActivityViewSource('push')
  if (route) navigate(route)
}

/** Opens the screen for a tap or an old button, or sends the answer of a button; gives the text to show then. */
export async function handleNotificationResponse(
  { action, data, sentAtMs = Date.now() }: NotificationResponse,
  navigate: (route: Href) => void,
): Promise<string | null> {
  const push = readPush(data)
  trackPushOpened(push.type, action !== null)
  // A push that the app shows by itself tells when it was sent: the phone may have been off until long after.
  const askedAt = Number(data.sentAtMs) || sentAtMs
  // The meeting may have begun by then: «Не смогу» would take people out of one that they were at.
  const isTooLate = Date.now() - askedAt > DAY_MS
  if (isAnswer(action) && !isTooLate) return answer(action, push)
  open(push, navigate)
  return null
}
