import './liveSocket'
import './reanimated'

import { Slot, Stack } from 'expo-router'
import { renderRouter } from 'expo-router/testing-library'
import { type ComponentType, type PropsWithChildren, useEffect } from 'react'

import { AuthProvider, useAuth } from '@/lib/account/session'
import { followOthers } from '@/lib/client/liveUpdates'
import { PendingProvider } from '@/shell/PendingPicks'

declare global {
  // The router's matchers come without their types.
  namespace jest {
    interface Matchers<R> {
      toHavePathname(path: string): R
      toHavePathnameWithParams(path: string): R
    }
  }
}

/**
 * The router's test kit stops the clock just before it draws. No screen may see that clock: an immediate that is set
 * on it and cleared on the real one upsets Node's count of them, and later tests wait for ever.
 */
function RunningClock({ children }: PropsWithChildren) {
  jest.useRealTimers()
  return children
}

/** As the app's root does. */
function OthersNews() {
  const isSignedIn = useAuth().status === 'signedIn'
  useEffect(() => (isSignedIn ? followOthers() : undefined), [isSignedIn])
  return null
}

/**
 * Opens the app at an address, with the given screens only; each stands under the name of its route file.
 * Without the app's own frame, everybody may go everywhere.
 */
export function openApp(url: string, screens: Record<string, ComponentType>, Frame: ComponentType = Slot): void {
  const layout = () => (
    <AuthProvider>
      <OthersNews />
      <PendingProvider>
        <Frame />
      </PendingProvider>
    </AuthProvider>
  )
  renderRouter({ _layout: layout, ...screens }, { initialUrl: url, wrapper: RunningClock })
}

/** A frame whose screens wait for the session, as they do behind the app's gate. */
export const GatedStack = () => useAuth().status !== 'loading' && <Stack />

/** A screen that only matters as the place where somebody arrives. */
export const Blank = () => null
