/*
 * Lets the newcomer pick one radius and puts it into the draft, with no request of its own. Chips
 * work with strings, so the numbers are turned into text and back.
 */
import { useState } from 'react'

import { useOnboarding } from '@/features/onboarding/OnboardingProvider'
import { StepShell } from '@/features/onboarding/StepShell'
import { DEFAULT_RADIUS_KM } from '@/lib/account/onboarding'
import { RADIUS_OPTIONS_KM } from '@/lib/records'
import { Chips } from '@/ui/choices/Chips'

export function RadiusStep() {
  const { draft, update } = useOnboarding()
  // With a choice of 10, the chip "10" is the selected one. Tapping it again finds the same 10, so
  // one radius stays chosen.
  const [radiusKm, setRadiusKm] = useState(draft.radiusKm ?? DEFAULT_RADIUS_KM)
  return (
    <StepShell
      step="radius"
      title="Как далеко вы готовы ехать?"
      subtitle="Покажем встречи в этом радиусе — настройка меняется в любой момент."
      onNext={() => update({ radiusKm })}
    >
      <Chips
        options={RADIUS_OPTIONS_KM.map(String)}
        selected={[String(radiusKm)]}
        labelFor={km => `${km}\u00a0км`}
        onToggle={chosen => setRadiusKm(RADIUS_OPTIONS_KM.find(km => String(km) === chosen) ?? radiusKm)}
      />
    </StepShell>
  )
}
