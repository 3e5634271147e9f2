/** Holds the screens back until the session is known, and keeps everybody on the routes that it allows. */
import { useNavigationContainerRef, usePathname, useRouter, useSegments } from 'expo-router'
import { useEffect, useState } from 'react'
import { View } from 'react-native'

import { useAuth } from '@/lib/account/session'
import { systemBar } from '@/lib/device/window/statusBar'
import { filledForms } from '@/ui/screen/goBack'
import { useLayout } from '@/ui/screen/layout'
import { scheduleReassert } from '@/ui/screen/statusBar'
import { LoadingScreen } from '@/ui/states/LoadingScreen'

import { SideNav } from '../navigation/SideNav'
import { useLandingWelcome } from './landingWelcome'
import { isProfileIncomplete, redirectFor } from './redirects'
import { RootStack } from './RootStack'
import { useNotifications, useOthersNews, useUnsentTexts, useVisits } from './signedIn'

export function AuthGate() {
  const session = useAuth()
  const router = useRouter()
  const container = useNavigationContainerRef()
  const segments: string[] = useSegments()
  const pathname = usePathname()
  const { wide } = useLayout()

  const isSignedIn = session.status === 'signedIn'
  const isComplete = isSignedIn && !isProfileIncomplete(session)
  const [stack, setStack] = useState<View | null>(null)
  // On Android the route of the link that has opened the app is known only once the stack stands.
  const target = stack && redirectFor(session, segments)

  useEffect(() => scheduleReassert(systemBar, [400]), [pathname])
  useEffect(() => {
    if (!target) return
    // A link that has no screen of its own came over a form, which would not outlive the way to the feed.
    if (target === '/feed' && filledForms.size > 0) return router.back()
    const lowest = container.getRootState().routes[0]?.state?.routes[0]
    const hidesQuestion = target === '/onboarding/resume' && lowest?.state?.routes.at(-1)?.name === '[step]'
    // The screens beneath belong to the former session. Only a newcomer's question that a link has covered shows again.
    if (router.canDismiss()) router.dismissAll()
    if (!hidesQuestion) router.replace(target)
  }, [target, pathname, router, container])
  useLandingWelcome(isComplete && segments[0] === '(tabs)', router.push)
  useVisits({ isSignedIn, isComplete })
  useOthersNews(isSignedIn)
  useUnsentTexts(isSignedIn)
  useNotifications({ isSignedIn, isComplete })

  if (session.status === 'loading') return <LoadingScreen />
  return (
    <View style={{ flex: 1, flexDirection: 'row' }}>
      {wide && isComplete && <SideNav />}
      <View ref={setStack} style={{ flex: 1 }}>
        <RootStack />
      </View>
    </View>
  )
}
