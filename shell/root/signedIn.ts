/** The work that belongs to a signed-in device: telling the service of its visits, and serving its notifications. */
import { useRouter } from 'expo-router'
import { useEffect } from 'react'
import { AppState } from 'react-native'

import { trackAppOpened } from '@/lib/telemetry/analytics'
import { getLaunchResponse, onNotificationResponse } from '@/lib/device/notifications'
import type { NotificationResponse } from '@/lib/device/notificationTypes'
import { ANSWER_FAILED, handleNotificationResponse } from '@/lib/push/pushResponses'
import { configureNotifications, registerPushToken } from '@/lib/pushSetup'
import { notify } from '@/ui/toast'

interface SignedIn {
  isSignedIn: boolean
  /** A half-finished profile gets no pushes yet. */
  isComplete: boolean
}

export function useVisits({ isSignedIn, isComplete }: SignedIn): void {
  useEffect(() => {
    if (!isSignedIn) return
    trackAppOpened('android', true)
    const appState = AppState.addEventListener('change', state => {
      if (state !== 'active') return
      trackAppOpened('android', false)
      if (isComplete) void registerPushToken()
    })
    return () => appState.remove()
  }, [isSignedIn, isComplete])
}

/** The tap that opened the app; undefined until somebody asks. Later ones come to the listener. */
let launchResponse: NotificationResponse | null | undefined

function takeLaunchResponse(): NotificationResponse | null {
  if (launchResponse === undefined) launchResponse = getLaunchResponse()
  const response = launchResponse
  // An answer is sent once: after a new sign-in it would come from somebody else.
  if (response?.action) launchResponse = null
  return response
}

export function useNotifications({ isSignedIn, isComplete }: SignedIn): void {
  const router = useRouter()
  useEffect(() => {
    if (!isSignedIn) return
    let isLeft = false

    const prepare = async () => {
      await configureNotifications()
      if (isComplete) await registerPushToken()
    }
    prepare().catch(() => {})

    const respond = (response: NotificationResponse) => handleNotificationResponse(response, router.push)
    const stopListening = onNotificationResponse(response => {
      respond(response).then(
        reply => {
          if (!reply || isLeft) return
          if (reply === ANSWER_FAILED) notify(reply)
          else notify('Готово', reply)
        },
        () => {},
      )
    })
    const launch = takeLaunchResponse()
    if (launch) respond(launch).catch(() => {})

    return () => {
      isLeft = true
      stopListening()
    }
  }, [isSignedIn, isComplete, router])
}
