import type { StyleProp, ViewStyle } from 'react-native'

import { Pressable, type PressableProps } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { DIMMED, Fonts, themedStyles, Type } from '@/ui/theme'

interface Props extends Pick<PressableProps, 'onPress' | 'role' | 'testID' | 'disabled'> {
  label: string
  /** Spoken in place of the label. */
  spoken?: string
  style?: StyleProp<ViewStyle>
}

/** An action in words alone, for what matters less than a button. */
export function TextLink({ label, spoken = label, style, ...pressable }: Props) {
  const styles = useStyles()
  return (
    <Pressable
      {...pressable}
      label={spoken}
      hitSlop={10}
      style={({ pressed }) => [pressed && DIMMED, pressable.disabled && styles.disabled, style]}
    >
      <Text style={styles.label}>{label}</Text>
    </Pressable>
  )
}

const useStyles = themedStyles(theme => ({
  disabled: { opacity: 0.55 },
  label: { fontFamily: Fonts.bold, fontSize: Type.bodyStrong, lineHeight: 21, color: theme.ink },
}))
