import { Stack } from 'expo-router'

import { useTheme } from '@/ui/theme'

import { OnboardingProvider } from './OnboardingProvider'

/** Holds the answers for as long as any of the newcomer's screens is open. */
export function OnboardingLayout() {
  const { bg } = useTheme()
  return (
    <OnboardingProvider>
      <Stack screenOptions={{ headerShown: false, contentStyle: { backgroundColor: bg } }} />
    </OnboardingProvider>
  )
}
