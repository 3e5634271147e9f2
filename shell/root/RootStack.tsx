import { DefaultTheme, Stack, ThemeProvider } from 'expo-router'
import type { ReactElement } from 'react'

import { useContentColumn } from '@/ui/screen/layout'
import { IosPickerSheets } from '@/ui/sheets/IosPickerSheets'
import { useTheme } from '@/ui/theme'

import { CrashBoundary } from './CrashBoundary'

/** Screens that use the whole width of a wide window. */
const FULL_WIDTH = ['(tabs)', 'communities', 'lists', 'interests/index', 'my-places', 'bills/[id]', 'create']
const MODALS = ['create', 'created/[id]']

const screenLayout = ({ children }: { children: ReactElement }) => (
  <CrashBoundary>
    {children}
    <IosPickerSheets />
  </CrashBoundary>
)

/** The stack that holds every screen. */
export function RootStack() {
  const { bg } = useTheme()
  const column = useContentColumn()
  return (
    <ThemeProvider value={{ ...DefaultTheme, colors: { ...DefaultTheme.colors, background: bg } }}>
      <Stack
        screenLayout={screenLayout}
        screenOptions={({ route }) => ({
          headerShown: false,
          // Left open for the others: on iOS a 'card' opens behind a modal that is up.
          presentation: MODALS.includes(route.name) ? 'modal' : undefined,
          contentStyle: FULL_WIDTH.includes(route.name) ? undefined : column,
        })}
      />
    </ThemeProvider>
  )
}
