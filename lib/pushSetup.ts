/** Makes pushes reach this phone, show while the app is open and carry their answer buttons. */
import { watchSession } from './account/deviceWipe'
import { LEAVE_LABEL } from './activities/texts'
import { withinTime } from './async/waiting'
import { api, path } from './client/api'
import { PUSH_PROJECT_ID } from './client/config'
import {
  areNotificationsAllowed,
  askForNotifications,
  CAN_RECEIVE_PUSHES,
  getPushToken,
  nameNotificationChannel,
  setAnswerButtons,
  showInForeground,
} from './device/background/notifications'
import { isDataOnlyOriginal, MEETING_CONFIRM_CATEGORY, MEETING_START_CATEGORY } from './push/pushPayload'
import { humanPushProblem, PUSHES_FORBIDDEN, setPushProblem } from './push/pushProblem'
import { getKnownToken, rememberPushToken } from './push/pushToken'
import { registerPushTask } from './pushBackground'
import type { PushTokenWrite } from './records'
import { reportError } from './telemetry/reports'

/** Never fails: without its buttons a notification still opens the activity. */
export async function configureNotifications(): Promise<void> {
  const isSameUser = watchSession()
  showInForeground(data => isSameUser() && !isDataOnlyOriginal(data))
  try {
    await setAnswerButtons(MEETING_START_CATEGORY, [
      { id: 'here', title: 'Я на месте' },
      { id: 'on_way', title: 'В пути' },
      { id: 'soon', title: 'Скоро' },
    ])
    await setAnswerButtons(MEETING_CONFIRM_CATEGORY, [
      { id: 'going', title: 'Иду' },
      { id: 'cant_go', title: LEAVE_LABEL, isDestructive: true },
    ])
  } catch {}
}

type SendToken = (token: string) => Promise<void>

/** Sends the last token, which mostly still works: a fresh one may take long. Null when the service didn't get it. */
async function resendKnownToken(send: SendToken): Promise<string | null> {
  const token = await getKnownToken()
  if (!token) return null
  return send(token).then(
    () => token,
    () => null,
  )
}

/** The one running request for a fresh token. */
let registration: Promise<void> | undefined

async function registerFreshToken(send: SendToken, sentToken: string | null): Promise<void> {
  const token = await getPushToken(PUSH_PROJECT_ID)
  if (!token) throw new Error('The push token came back empty')
  rememberPushToken(token)
  if (token !== sentToken) await send(token)
  setPushProblem(null)
}

function reportFailure(failure: unknown, stage: 'register' | 'register-late'): Error {
  const error = failure instanceof Error ? failure : new Error(`push register failed: ${failure}`)
  reportError(error, { tags: { kind: 'push', stage, platform: 'android' } })
  return error
}

/**
 * Gives the service this phone's token; with `mayAsk`, asks for the permission if need be. Never fails:
 * `getPushProblem` tells what is wrong. After `limitMs` the registration goes on without the caller.
 */
export async function registerPushToken({ mayAsk = true, limitMs = 10_000 } = {}): Promise<void> {
  if (!CAN_RECEIVE_PUSHES) return
  try {
    // Newer Android shows no question to an app without a channel.
    await nameNotificationChannel('Уведомления')
    const isAllowed = (await areNotificationsAllowed()) || (mayAsk && (await askForNotifications()))
    if (!isAllowed) {
      setPushProblem(PUSHES_FORBIDDEN)
      return
    }
    const presentsDataOnly = (await registerPushTask()) || undefined
    const send: SendToken = token =>
      api.post(path`/push-tokens`, {
        token,
        platform: 'android',
        projectId: PUSH_PROJECT_ID,
        presentsDataOnly,
      } satisfies PushTokenWrite)

    const sentToken = await resendKnownToken(send)
    if (registration) return

    const fresh = registerFreshToken(send, sentToken).finally(() => {
      registration = undefined
    })
    registration = fresh
    if ((await withinTime(fresh, limitMs, 'late')) !== 'late') return
    fresh.catch(failure => reportFailure(failure, 'register-late'))
    if (sentToken) setPushProblem(null)
  } catch (failure) {
    setPushProblem(humanPushProblem(reportFailure(failure, 'register').message))
  }
}
