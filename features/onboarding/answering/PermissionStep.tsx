import { useState } from 'react'

import type { OnboardingStep } from '@/lib/records'
import { TextWithSigns } from '@/ui/TextWithSigns'
import { TEXT, themedStyles } from '@/ui/theme'

import { StepShell } from '../StepShell'

interface Props {
  step: OnboardingStep
  title: string
  subtitle: string
  /** Label of the button that asks the system. */
  allow: string
  /** Whether the permission is there in the end; a failure counts as no. */
  ask: () => Promise<boolean>
  granted: string
  denied: string
}

/** Asks the system for one permission, then stays to show how that went. */
export function PermissionStep({ step, title, subtitle, allow, ask, granted, denied }: Props) {
  const styles = useStyles()
  const [outcome, setOutcome] = useState<'granted' | 'denied' | null>(null)

  const next = async () => {
    if (outcome) return true
    setOutcome((await ask().catch(() => false)) ? 'granted' : 'denied')
    return false
  }

  return (
    <StepShell
      step={step}
      title={title}
      subtitle={subtitle}
      centered
      onNext={next}
      nextLabel={outcome ? 'Продолжить' : allow}
      secondary={outcome ? undefined : { label: 'Отказаться' }}
    >
      {outcome && (
        <TextWithSigns role="alert" style={[styles.outcome, outcome === 'granted' && styles.granted]}>
          {outcome === 'granted' ? granted : denied}
        </TextWithSigns>
      )}
    </StepShell>
  )
}

const useStyles = themedStyles(theme => ({
  outcome: { ...TEXT.strong(theme), lineHeight: 21 },
  granted: { color: theme.successDot },
}))
