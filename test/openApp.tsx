import { Slot } from 'expo-router'
import { renderRouter } from 'expo-router/testing-library'
import type { ComponentType } from 'react'

import { AuthProvider } from '@/lib/account/session'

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
 * Opens the app at an address, with the given screens only; each stands under the name of its route file.
 * Without the app's own frame, everybody may go everywhere.
 */
export function openApp(url: string, screens: Record<string, ComponentType>, Frame: ComponentType = Slot): void {
  const layout = () => (
    <AuthProvider>
      <Frame />
    </AuthProvider>
  )
  renderRouter({ _layout: layout, ...screens }, { initialUrl: url })
  // The router's helper stops the clock.
  jest.useRealTimers()
}

/** A screen that only matters as the place where somebody arrives. */
export const Blank = () => null
