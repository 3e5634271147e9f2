import type { ReactNode } from 'react'
import { type StyleProp, View, type ViewStyle } from 'react-native'

import { useBottomInset } from '../keyboard/useKeyboard'

interface Props {
  /** What stays free beneath it where the system takes less, and above the keyboard. */
  minBottom?: number
  style?: StyleProp<ViewStyle>
  children?: ReactNode
}

/** The bare foot of a screen, for buttons or a composer. `BottomBar` is the one with a rule above it. */
export function Footer({ minBottom = 20, style, children }: Props) {
  const paddingBottom = Math.max(useBottomInset(), minBottom)
  return <View style={[{ gap: 12, paddingTop: 12, paddingHorizontal: 20, paddingBottom }, style]}>{children}</View>
}
