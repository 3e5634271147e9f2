/** Gives each step its screen. Kept apart from the shell, which all of them import. */
import { Redirect } from 'expo-router'
import type { ComponentType } from 'react'

import { isOnboardingStep } from '@/lib/account/onboarding'
import type { OnboardingStep } from '@/lib/records'
import { LoadingScreen } from '@/ui/states/LoadingScreen'

import { DoneStep } from './done/DoneStep'
import { useOnboarding } from './OnboardingProvider'
import { BirthdateStep } from './steps/BirthdateStep'
import { GenderStep } from './steps/GenderStep'
import { GeoStep } from './steps/GeoStep'
import { IntentStep } from './steps/IntentStep'
import { InterestsStep } from './steps/InterestsStep'
import { InviteStep } from './steps/InviteStep'
import { LocationStep } from './steps/LocationStep'
import { NameStep } from './steps/NameStep'
import { NicknameStep } from './steps/NicknameStep'
import { NotificationsStep } from './steps/NotificationsStep'
import { PhotoStep } from './steps/PhotoStep'
import { PrivacyStep } from './steps/PrivacyStep'
import { RadiusStep } from './steps/RadiusStep'
import { SuggestionsStep } from './steps/SuggestionsStep'
import { TimeStep } from './steps/TimeStep'
import {
  TourBillStep,
  TourChatStep,
  TourCheckinStep,
  TourCircleStep,
  TourJoinStep,
  TourReputationStep,
} from './tour/steps'

const SCREENS: Record<OnboardingStep, ComponentType> = {
  name: NameStep,
  intent: IntentStep,
  nickname: NicknameStep,
  photo: PhotoStep,
  gender: GenderStep,
  birthdate: BirthdateStep,
  location: LocationStep,
  interests: InterestsStep,
  time: TimeStep,
  radius: RadiusStep,
  geo: GeoStep,
  notifications: NotificationsStep,
  suggestions: SuggestionsStep,
  privacy: PrivacyStep,
  invite: InviteStep,
  'tour-join': TourJoinStep,
  'tour-checkin': TourCheckinStep,
  'tour-reputation': TourReputationStep,
  'tour-chat': TourChatStep,
  'tour-bill': TourBillStep,
  'tour-circle': TourCircleStep,
  done: DoneStep,
}

export function OnboardingStepScreen({ step }: { step: string }) {
  const { ready } = useOnboarding()
  if (!isOnboardingStep(step)) return <Redirect href="/onboarding/resume" />
  if (!ready) return <LoadingScreen />
  const Screen = SCREENS[step]
  return <Screen />
}
