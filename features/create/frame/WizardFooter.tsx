import { Button } from '@/ui/buttons/Button'
import { TextLink } from '@/ui/buttons/TextLink'
import { ErrorLine } from '@/ui/fields/ErrorLine'
import { ForwardIcon } from '@/ui/icons/ForwardIcon'
import { Icon } from '@/ui/icons/Icon'
import { useKeyboardVisible } from '@/ui/keyboard/useKeyboard'
import { BottomBar } from '@/ui/screen/BottomBar'
import { goBack } from '@/ui/screen/goBack'
import { useTheme } from '@/ui/theme'

interface Props {
  label: string
  isLastStep: boolean
  busy: boolean
  error?: string
  onPress: () => unknown
}

/** Gives way to the keyboard: the header leads on meanwhile. */
export function WizardFooter({ label, isLastStep, busy, error, onPress }: Props) {
  const { btnInk, muted } = useTheme()
  if (useKeyboardVisible()) return null
  return (
    <BottomBar>
      {!!error && <ErrorLine>{error}</ErrorLine>}
      <Button
        // The second half of a double tap on «Далее» must not publish.
        key={String(isLastStep)}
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
