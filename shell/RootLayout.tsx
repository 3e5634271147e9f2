/** The root of all screens: fonts, providers, and what the app keeps up for as long as it runs. */
import { loadAsync, useFonts } from 'expo-font'
import * as SplashScreen from 'expo-splash-screen'
import { useEffect } from 'react'
import { StatusBar } from 'react-native'
import { GestureHandlerRootView } from 'react-native-gesture-handler'
import { SafeAreaProvider } from 'react-native-safe-area-context'

import { readFeedAhead } from '@/features/discovery/readFeedAhead'
import { AuthProvider, readUserAhead } from '@/lib/account/session'
import { withReports } from '@/lib/telemetry/reports'
import { FONT_FILES } from '@/ui/fonts'
import { barStyleFor } from '@/ui/screen/statusBar'
import { useTheme } from '@/ui/theme'

import { PendingProvider } from './PendingPicks'
import { AuthGate } from './root/AuthGate'
import { CrashBoundary } from './root/CrashBoundary'
import { NetworkBannerHost } from './root/NetworkBannerHost'
import {
  useAttribution,
  useCacheTrim,
  useNavigationBar,
  useOrientation,
  useStatusBarUpkeep,
  useTimeZone,
} from './root/startUp'
import { useLastingRoot } from './root/useLastingRoot'
import { AppUpdatePrompt } from './update/AppUpdatePrompt'

// Runs when the module loads, before any render, so the splash screen stays up until it is hidden
// below. A failure is swallowed, as the app can start without it.
SplashScreen.preventAutoHideAsync().catch(() => {})
// They come while the first render is prepared.
loadAsync(FONT_FILES).catch(() => {})
// Both reads begin at module load, ahead of the providers and screens, so they overlap with the
// font loading.
readUserAhead()
readFeedAhead()

export const RootLayout = withReports(function RootLayout() {
  const { scheme } = useTheme()
  const [fontsLoaded, fontsProblem] = useFonts(FONT_FILES)
  // Without its fonts the app still works in the system's own.
  const isReady = fontsLoaded || fontsProblem !== null

  useLastingRoot()
  useOrientation()
  useCacheTrim()
  useAttribution()
  useTimeZone()
  useNavigationBar(scheme)
  useEffect(() => {
    // An effect runs after the ready tree has been committed, so the splash screen doesn't give
    // way to an empty view.
    if (isReady) SplashScreen.hideAsync().catch(() => {})
  }, [isReady])
  useStatusBarUpkeep()

  // Has to stay below all the hooks, which must run in the same order on each render.
  if (!isReady) return null
  // The order matters: the gate and its screens can use the session and the pending picks. The
  // update prompt is outside the crash boundary, so a crash among the screens doesn't take it
  // down.
  return (
    <GestureHandlerRootView style={{ flex: 1 }}>
      <SafeAreaProvider>
        <StatusBar barStyle={barStyleFor(scheme, 'tiles')} hidden={false} />
        <NetworkBannerHost>
          <AuthProvider>
            <PendingProvider>
              <CrashBoundary>
                <AuthGate />
              </CrashBoundary>
              <AppUpdatePrompt />
            </PendingProvider>
          </AuthProvider>
        </NetworkBannerHost>
      </SafeAreaProvider>
    </GestureHandlerRootView>
  )
})
