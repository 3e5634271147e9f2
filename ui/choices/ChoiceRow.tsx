import type { ReactNode } from 'react'
import { View } from 'react-native'

import { Pressable, type PressableProps } from '../Pressable'
import { Text } from '../Text'
import { DIMMED, outlinedRow, TEXT, themedStyles } from '../theme'

interface Props extends Pick<PressableProps, 'disabled' | 'onPress'> {
  /** A chosen radio row is filled with the ink. */
  role: 'radio' | 'switch'
  title: string
  hint: string
  checked: boolean
  /** What shows the state, before or after the words. */
  left?: ReactNode
  right?: ReactNode
}

/** An option with a line of explanation, pressed as a whole. */
export function ChoiceRow({ title, hint, checked, left, right, ...pressable }: Props) {
  const styles = useStyles()
  const isFilled = checked && pressable.role === 'radio'
  return (
    <Pressable
      {...pressable}
      label={title}
      accessibilityHint={hint}
      aria-checked={checked}
      style={({ pressed }) => [styles.row, isFilled && styles.filled, pressed && DIMMED]}
    >
      {left}
      <View style={styles.words}>
        <Text style={[styles.title, isFilled && styles.filledTitle]}>{title}</Text>
        <Text style={[styles.hint, isFilled && styles.filledHint]}>{hint}</Text>
      </View>
      {right}
    </Pressable>
  )
}

const useStyles = themedStyles(theme => ({
  row: outlinedRow(theme),
  filled: { backgroundColor: theme.ink },
  words: { flex: 1, gap: 2 },
  title: TEXT.strong(theme),
  filledTitle: { color: theme.bg },
  hint: TEXT.hint(theme),
  filledHint: { color: theme.bg, opacity: 0.75 },
}))
