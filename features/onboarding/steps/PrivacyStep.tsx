/*
 * Shows the privacy switches, keeps the choice in the draft and also sends it to the service. Each
 * change is merged into the local settings, so flipping one switch leaves the others as they were.
 */
import { useState } from 'react'

import { useOnboarding } from '@/features/onboarding/OnboardingProvider'
import { PRIVACY_DEFAULTS } from '@/features/onboarding/privacy'
import { PrivacySwitches } from '@/features/onboarding/PrivacySwitches'
import { StepShell } from '@/features/onboarding/StepShell'
import { savePrivacy } from '@/lib/account/api'

export function PrivacyStep() {
  const { draft, update } = useOnboarding()
  const [privacy, setPrivacy] = useState(draft.privacy ?? PRIVACY_DEFAULTS)

  const next = async () => {
    // The draft comes before the request, so the choice is kept even when the request fails.
    update({ privacy })
    // The last step sends it again and tells of a failure.
    await savePrivacy(privacy).catch(() => {})
  }

  return (
    <StepShell
      step="privacy"
      title="Приватность"
      subtitle="Пара настроек — их можно изменить позже в «Настройках»."
      onNext={next}
    >
      <PrivacySwitches privacy={privacy} onChange={change => setPrivacy({ ...privacy, ...change })} />
    </StepShell>
  )
}
