/** The work that belongs to a signed-in device: its visits, the news of others, its live location, and its notifications. */
import { type Href, usePathname, useRouter } from 'expo-router'
import { useEffect, useLayoutEffect } from 'react'

import { keepSending } from '@/features/chat/unsentTexts'
import { syncGeofences } from '@/features/live-location/geofences'
import { catchUpTracking } from '@/features/live-location/tracking'
import { useLatest } from '@/lib/async/useLatest'
import { delay } from '@/lib/async/waiting'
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
  const pathname = usePathname()
  const follow = useLatest((route: Href) => {
    // The live connection may have missed what the push tells of.
    noteNews({ deepLink: String(route) })
    // What is open keeps its parameters, such as the seat that a friend has kept.
    if (route !== pathname) router.navigate(route)
  })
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

    const respond = async (response: NotificationResponse, hasOpenedApp = false) => {
      // A response counts once, not again for the next user or a rebuilt screen. Only a newcomer's tap is kept:
      // its screen opens when the profile is complete.
      if (response.action || isComplete) forgetLaunchResponse()
      const reply = await handleNotificationResponse(response, follow)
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
  }, [isSignedIn, isComplete, follow])
}
