/** Takes newcomers to the meeting that their invitation has already placed them in. */
import type { Href } from 'expo-router'
import { useEffect } from 'react'

import { onDeviceWipe } from '@/lib/account/deviceWipe'
import { fetchLandingWelcome, type Welcome } from '@/lib/account/landingWelcome'
import { api, path } from '@/lib/client/api'

export function welcomeRoute({ activity, status, inviterName }: Welcome): Href {
  const query = new URLSearchParams({ welcome: status, ...(inviterName && { inviter: inviterName }) })
  return `/activity/${activity.id}?${query}`
}

export const markLandingWelcomeSeen = (activityId: string): Promise<void> =>
  api.post<void>(path`/me/landing-welcome/${activityId}/seen`, {}).catch(() => {})

/** Asked for once for each user in a run of the app, whatever comes of it. */
let asked: Promise<Welcome | null> | null = null

onDeviceWipe(() => (asked = null))

/** Opens the meeting above the tabs only: it would cover the form or the page that a newcomer has gone to meanwhile. */
export function useLandingWelcome(isInTabs: boolean, open: (route: Href) => void): void {
  useEffect(() => {
    if (!isInTabs) return
    let isLeft = false
    const question = (asked ??= fetchLandingWelcome())
    void question.then(welcome => {
      if (!welcome || isLeft || asked !== question) return
      asked = Promise.resolve(null)
      open(welcomeRoute(welcome))
      void markLandingWelcomeSeen(welcome.activity.id)
    })
    return () => {
      isLeft = true
    }
  }, [isInTabs, open])
}
