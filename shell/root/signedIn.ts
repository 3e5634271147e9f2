/** The work that belongs to a signed-in device: its visits, the news of others, its live location, and its notifications. */
import { type Href, useRouter } from 'expo-router'
import { useEffect, useLayoutEffect } from 'react'

import { keepSending } from '@/features/chat/unsentTexts'
import { syncGeofences } from '@/features/live-location/geofences'
import { catchUpTracking } from '@/features/live-location/tracking'
import { delay } from '@/lib/async/waiting'
import { isChatRoute } from '@/lib/chats/unread'
import { noteNews } from '@/lib/client/changes'
import { followOthers } from '@/lib/client/liveUpdates'
import { onForeground, watchResume } from '@/lib/client/network'
import { forgetLaunchResponse, getLaunchResponse, onNotificationResponse } from '@/lib/device/background/notifications'
import type { NotificationResponse } from '@/lib/device/background/notificationTypes'
import { ANSWER_FAILED, ANSWER_UNSENT, handleNotificationResponse } from '@/lib/push/pushResponses'
import { configureNotifications, registerPushToken } from '@/lib/pushSetup'
import { trackAppOpened } from '@/lib/telemetry/analytics'
import { notify } from '@/ui/toast/toast'

/** Until then the network belongs to the first screen. */
const AFTER_START_MS = 1000

interface SignedIn {
  isSignedIn: boolean
  /** A half-finished profile gets no pushes yet. */
  isComplete: boolean
}

/**
 * Not in the tabs: a screen that a link has opened has none beneath it. Of a return the connection has to hear before
 * the screens do, or they load everything once more: so it listens before their effects run.
 */
export function useOthersNews(isSignedIn: boolean): void {
  useLayoutEffect(() => (isSignedIn ? followOthers() : undefined), [isSignedIn])
}

/** The texts of a former run, too, wait until the first screen is there. */
export function useUnsentTexts(isSignedIn: boolean): void {
  useEffect(() => {
    if (!isSignedIn) return
    let stop = () => {}
    const timer = setTimeout(() => (stop = keepSending()), AFTER_START_MS)
    return () => {
      clearTimeout(timer)
      stop()
    }
  }, [isSignedIn])
}

export function useVisits({ isSignedIn, isComplete }: SignedIn): void {
  useEffect(() => {
    if (!isSignedIn) return
    const timer = setTimeout(() => void catchUpTracking(), AFTER_START_MS)
    trackAppOpened('android', true)
    const catchUp = () => {
      void catchUpTracking()
      if (!isComplete) return
      // Asking pauses and resumes the app, which leads here again, for ever.
      void registerPushToken({ mayAsk: false })
      void syncGeofences({ mayAsk: false })
    }
    const stops = [
      onForeground(() => trackAppOpened('android', false)),
      watchResume(catchUp),
      () => clearTimeout(timer),
    ]
    return () => stops.forEach(stop => stop())
  }, [isSignedIn, isComplete])
}

export function useNotifications({ isSignedIn, isComplete }: SignedIn): void {
  const router = useRouter()
  useEffect(() => {
    if (!isSignedIn) return
    let isLeft = false

    const prepare = async () => {
      await configureNotifications()
      await delay(AFTER_START_MS)
      if (isLeft || !isComplete) return
      await registerPushToken()
      if (!isLeft) await syncGeofences()
    }
    prepare().catch(() => {})

    // An open chat hears of its messages by itself, and open bills know the sum that was seen before the bank. Any other
    // screen is read anew for the push.
    const open = (route: Href) => {
      const areBills = String(route).startsWith('/bills/')
      // The live connection may have missed it.
      if (areBills) noteNews({ deepLink: String(route) })
      return areBills || isChatRoute(String(route)) ? router.navigate(route) : router.push(route)
    }

    const respond = async (response: NotificationResponse, hasOpenedApp = false) => {
      // A response counts once, not again for the next user or a rebuilt screen. Only a newcomer's tap is kept:
      // its screen opens when the profile is complete.
      if (response.action || isComplete) forgetLaunchResponse()
      const reply = await handleNotificationResponse(response, open)
      if (!reply || isLeft) return
      if (reply === ANSWER_FAILED || reply === ANSWER_UNSENT) notify(reply)
      // Who meant «Иду» beside it would come in vain.
      else if (!hasOpenedApp || response.action === 'cant_go') notify('Готово', reply)
    }
    const stopListening = onNotificationResponse(response => {
      respond(response).catch(() => {})
    })
    const respondToLaunch = async () => {
      const launch = await getLaunchResponse()
      if (launch && !isLeft) await respond(launch, true)
    }
    respondToLaunch().catch(() => {})

    return () => {
      isLeft = true
      stopListening()
    }
  }, [isSignedIn, isComplete, router])
}
