import { useLocalSearchParams } from 'expo-router'

import { OnboardingStepScreen } from '@/features/onboarding/OnboardingStepScreen'

export default function OnboardingStepRoute() {
  const { step } = useLocalSearchParams<{ step: string }>()
  return <OnboardingStepScreen key={step} step={step} />
}
