/*
 * Asks for the birth date as masked text and saves it as an ISO date. The typed text is the only
 * state kept here: each change passes through `maskDate`, and going on either converts and saves
 * it or shows what is wrong with it.
 */
import { useState } from 'react'

import { useOnboarding } from '@/features/onboarding/OnboardingProvider'
import { StepShell } from '@/features/onboarding/StepShell'
import { birthDateProblem, isoToMasked, maskDate, toIsoDate } from '@/lib/account/birthDate'
import { useAuth } from '@/lib/account/session'

import { StepField } from '../answering/StepField'
import { useSaveAnswer } from '../answering/useSaveAnswer'

export function BirthdateStep() {
  const { draft } = useOnboarding()
  const { user } = useAuth()
  const { error, refuse, save } = useSaveAnswer()
  // Read once, on mount: the draft comes first, then the account.
  const [typed, setTyped] = useState(isoToMasked(draft.birthDate ?? user?.birthDate))

  const next = () => {
    // An empty result means the text is no usable date; only then is the same text checked again
    // for the reason.
    const birthDate = toIsoDate(typed)
    return birthDate ? save({ birthDate }) : refuse(birthDateProblem(typed))
  }

  // The field holds ten characters, the length of ДД-ММ-ГГГГ: 2 + 1 + 2 + 1 + 4.
  return (
    <StepShell
      step="birthdate"
      title="Дата рождения"
      subtitle="Показываем встречи вашей возрастной группы. Другим дата не видна."
      onNext={next}
      error={error}
    >
      <StepField
        label="Дата рождения"
        placeholder="ДД-ММ-ГГГГ"
        keyboardType="number-pad"
        maxLength={10}
        value={typed}
        onChangeText={text => setTyped(maskDate(text))}
      />
    </StepShell>
  )
}
