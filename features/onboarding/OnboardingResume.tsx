import { router } from 'expo-router'
import { useEffect } from 'react'

import { resumeStepFor } from '@/lib/account/onboarding'
import { useAuth } from '@/lib/account/session'
import { LoadingScreen } from '@/ui/states/LoadingScreen'

import { useOnboarding } from './OnboardingProvider'

/** Leads a signed-in newcomer to the step at which they go on. */
export function OnboardingResume() {
  const { user } = useAuth()
  const { ready, resumeStep, draft } = useOnboarding()
  // Why they are here decides what else is asked: nothing but the name comes before that question.
  const isAtBeginning = (resumeStep === 'name' || resumeStep === 'intent') && !!user?.firstName
  const step = ready ? (isAtBeginning ? resumeStep : resumeStepFor(user, resumeStep, draft.intent)) : null

  useEffect(() => {
    if (step) router.replace(`/onboarding/${step}`)
  }, [step])

  return <LoadingScreen />
}
