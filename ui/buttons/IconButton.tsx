/*
 * Wraps an icon in `Pressable` with a wider reach, and dims it while pressed.
 */
import type { StyleProp, ViewStyle } from 'react-native'

import { Icon, type IconName } from '../icons/Icon'
import { Pressable, type PressableProps } from '../Pressable'
import { DIMMED, useTheme } from '../theme'

interface Props extends Pick<PressableProps, 'onPress' | 'disabled' | 'accessibilityHint'> {
  /**
   * Never drawn: it travels with the other rest props to `Pressable` as the spoken name.
   */
  label: string
  icon: IconName
  size?: number
  danger?: boolean
  muted?: boolean
  fill?: boolean
  style?: StyleProp<ViewStyle>
}

/** An icon without a frame that can be pressed. */
export function IconButton({ icon, size = 22, danger = false, muted = false, fill, style, ...pressable }: Props) {
  const theme = useTheme()
  // The slop of 8 on each side lets an icon of 22 be hit within 38. If both flags are set,
  // `danger` wins over `muted`.
  return (
    <Pressable {...pressable} hitSlop={8} style={({ pressed }) => [style, pressed && DIMMED]}>
      <Icon name={icon} size={size} fill={fill} color={danger ? theme.danger : muted ? theme.muted : theme.ink} />
    </Pressable>
  )
}
