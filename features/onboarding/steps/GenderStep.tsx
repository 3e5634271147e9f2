import { useState } from 'react'

import { useOnboarding } from '@/features/onboarding/OnboardingProvider'
import { StepShell } from '@/features/onboarding/StepShell'
import type { Gender } from '@/lib/records'
import { useAuth } from '@/lib/account/session'
import { Segmented } from '@/ui/fields/Segmented'

import { useSaveAnswer } from './useSaveAnswer'

const GENDERS: { key: Gender; label: string }[] = [
  { key: 'male', label: 'Мужской' },
  { key: 'female', label: 'Женский' },
]

export function GenderStep() {
  const { draft } = useOnboarding()
  const { user } = useAuth()
  const { error, refuse, save } = useSaveAnswer()
  const [gender, setGender] = useState(draft.gender ?? user?.gender ?? null)
  return (
    <StepShell
      step="gender"
      title="Ваш пол"
      onNext={() => (gender ? save({ gender }) : refuse('Укажите пол'))}
      nextDisabled={!gender}
      error={error}
    >
      <Segmented options={GENDERS} value={gender} onChange={setGender} />
    </StepShell>
  )
}
