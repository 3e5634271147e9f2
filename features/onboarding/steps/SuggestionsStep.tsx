/*
 * Asks how often to suggest meetings with friends and saves the answer through the shared save,
 * whose error the step shows.
 */
import { useState } from 'react'

import { useOnboarding } from '@/features/onboarding/OnboardingProvider'
import { StepShell } from '@/features/onboarding/StepShell'
import { useAuth } from '@/lib/account/session'
import type { SuggestFrequency } from '@/lib/records'
import { Segmented } from '@/ui/choices/Segmented'

import { useSaveAnswer } from '../answering/useSaveAnswer'

/**
 * The keys are saved as they stand. The type rejects an unknown key but does not notice one that
 * is left out of this list.
 */
const FREQUENCIES: { key: SuggestFrequency; label: string }[] = [
  { key: 'off', label: 'Не надо' },
  { key: 'weekly', label: 'Раз в неделю' },
  { key: 'monthly', label: 'Раз в месяц' },
]

export function SuggestionsStep() {
  const { draft } = useOnboarding()
  const { user } = useAuth()
  const { error, save } = useSaveAnswer()
  // The draft wins over the account, and without either the choice is "off", so pressing next
  // untouched saves no suggestions.
  const [suggestFrequency, setFrequency] = useState(draft.suggestFrequency ?? user?.suggestFrequency ?? 'off')
  return (
    <StepShell
      step="suggestions"
      title="Предлагать встречи с друзьями?"
      subtitle="Иногда будем предлагать собраться с людьми из вашего круга — вы решаете, как часто."
      onNext={() => save({ suggestFrequency })}
      error={error}
    >
      <Segmented options={FREQUENCIES} value={suggestFrequency} onChange={setFrequency} />
    </StepShell>
  )
}
