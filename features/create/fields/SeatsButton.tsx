/*
 * A round button that moves the seat count one step up or down; the sign of the step picks both
 * the label and the character drawn, at half the diameter.
 */
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { PRESSED, raisedPill, TEXT, themedStyles } from '@/ui/theme'

import type { ChangeForm } from '../form/activityForm'
import { steppedSeats } from '../form/choices'

interface Props {
  step: 1 | -1
  /** Diameter. */
  size: number
  change: ChangeForm
}

/** One seat more, or one less. */
export function SeatsButton({ step, size, change }: Props) {
  const styles = useStyles()
  // The step is applied to the form as it stands at the press, so quick taps add up instead of
  // repeating one result.
  return (
    <Pressable
      label={step > 0 ? 'Больше мест' : 'Меньше мест'}
      hitSlop={5}
      onPress={() => change(form => steppedSeats(form, step))}
      style={({ pressed }) => [styles.button, { width: size, height: size }, pressed && PRESSED]}
    >
      <Text style={[styles.sign, { fontSize: size / 2 }]}>{step > 0 ? '+' : '−'}</Text>
    </Pressable>
  )
}

const useStyles = themedStyles(theme => ({
  button: { ...raisedPill(theme), alignItems: 'center', justifyContent: 'center' },
  sign: TEXT.title(theme),
}))
