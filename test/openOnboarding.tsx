import { Stack } from 'expo-router'
import type { ComponentType } from 'react'

import OnboardingLayout from '@/app/onboarding/_layout'
import OnboardingStepRoute from '@/app/onboarding/[step]'
import OnboardingResume from '@/app/onboarding/resume'

import { Blank, openApp } from './openApp'

/** Opens a newcomer's first steps, with all that they can lead to. */
export const openOnboarding = (step: string, Frame: ComponentType = Stack): void =>
  openApp(
    `/onboarding/${step}`,
    {
      'onboarding/_layout': OnboardingLayout,
      'onboarding/[step]': OnboardingStepRoute,
      'onboarding/resume': OnboardingResume,
      ...{ 'onboarding/index': Blank, login: Blank, feed: Blank, create: Blank, 'activity/[id]': Blank },
    },
    Frame,
  )
