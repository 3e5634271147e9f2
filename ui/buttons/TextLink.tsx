/*
 * A pressable text without frame or fill. `role` is handed on, so a caller can make it something
 * other than the button that `Pressable` assumes.
 */
import type { StyleProp, TextStyle, ViewStyle } from 'react-native'

import { Pressable, type PressableProps } from '../Pressable'
import { Text } from '../Text'
import { DIMMED, DISABLED, TEXT, themedStyles, UNDERLINED } from '../theme'

interface Props extends Pick<PressableProps, 'onPress' | 'role' | 'testID' | 'disabled' | 'hitSlop'> {
  label: string
  /** Spoken in place of the label. */
  spoken?: string
  underlined?: boolean
  /** It deletes something. */
  danger?: boolean
  style?: StyleProp<ViewStyle>
  textStyle?: StyleProp<TextStyle>
}

/** An action in words alone, for what matters less than a button. */
export function TextLink({
  label,
  spoken = label,
  underlined,
  danger,
  hitSlop = 10,
  style,
  textStyle,
  ...pressable
}: Props) {
  const styles = useStyles()
  // `disabled` stays among the rest props, so that it both blocks the press and dims the words
  // here. The caller's `style` and `textStyle` come last and win. Only an undefined `hitSlop`
  // becomes 10: null or 0 leaves the link without extra reach.
  return (
    <Pressable
      {...pressable}
      label={spoken}
      hitSlop={hitSlop}
      style={({ pressed }) => [pressed && DIMMED, pressable.disabled && DISABLED, style]}
    >
      <Text style={[styles.label, underlined && styles.underlined, danger && styles.danger, textStyle]}>{label}</Text>
    </Pressable>
  )
}

const useStyles = themedStyles(theme => ({
  label: { ...TEXT.strong(theme), lineHeight: 21 },
  underlined: UNDERLINED,
  danger: { color: theme.danger },
}))
