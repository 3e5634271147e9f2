/*
 * Asks for the gender with one segmented choice and saves it when the newcomer goes on.
 */
import { useState } from 'react'

import { useOnboarding } from '@/features/onboarding/OnboardingProvider'
import { StepShell } from '@/features/onboarding/StepShell'
import { GENDER_OPTIONS } from '@/lib/account/profile'
import { useAuth } from '@/lib/account/session'
import { Segmented } from '@/ui/choices/Segmented'

import { useSaveAnswer } from '../answering/useSaveAnswer'

export function GenderStep() {
  const { draft } = useOnboarding()
  const { user } = useAuth()
  const { error, refuse, save } = useSaveAnswer()
  // The draft comes before the account; null means that nothing is chosen yet and keeps the button
  // disabled.
  const [gender, setGender] = useState(draft.gender ?? user?.gender ?? null)
  // The check in `onNext` repeats `nextDisabled`, and it also rules out null for the type that
  // `save` receives.
  return (
    <StepShell
      step="gender"
      title="Ваш пол"
      onNext={() => (gender ? save({ gender }) : refuse('Укажите пол'))}
      nextDisabled={!gender}
      error={error}
    >
      <Segmented options={GENDER_OPTIONS} value={gender} onChange={setGender} />
    </StepShell>
  )
}
