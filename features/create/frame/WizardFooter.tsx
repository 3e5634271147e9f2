import { Button } from '@/ui/buttons/Button'
import { TextLink } from '@/ui/buttons/TextLink'
import { ErrorLine } from '@/ui/fields/ErrorLine'
import { ForwardIcon } from '@/ui/icons/ForwardIcon'
import { Icon } from '@/ui/icons/Icon'
import { useKeyboardVisible } from '@/ui/keyboard/useKeyboard'
import { BottomBar } from '@/ui/screen/BottomBar'
import { goBack } from '@/ui/screen/goBack'
import { useTheme } from '@/ui/theme'

import type { StepTitle } from '../form/steps'

interface Props {
  step: StepTitle
  label: string
  isLastStep: boolean
  busy: boolean
  error?: string
  onPress: () => unknown
}

/** Gives way to the keyboard: the header leads on meanwhile. */
export function WizardFooter({ step, label, isLastStep, busy, error, onPress }: Props) {
  const { btnInk, muted } = useTheme()
  if (useKeyboardVisible()) return null
  return (
    <BottomBar>
      {!!error && <ErrorLine>{error}</ErrorLine>}
      <Button
        // The second half of a double tap on «Далее» must neither skip the next step nor publish.
        key={step}
        label={label}
        loading={busy}
        right={isLastStep ? <Icon name="check" size={20} color={btnInk} /> : <ForwardIcon color={btnInk} />}
        onPress={onPress}
      />
      <TextLink
        label="Отменить"
        onPress={goBack}
        style={{ alignSelf: 'center', marginTop: 4 }}
        textStyle={{ color: muted }}
      />
    </BottomBar>
  )
}
