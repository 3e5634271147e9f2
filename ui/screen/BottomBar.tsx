/** The bar under a screen's content that holds its main actions. */
import type { ReactNode } from 'react'
import { type StyleProp, View, type ViewStyle } from 'react-native'

import { useBottomInset } from '../keyboard/useKeyboard'
import { SHAPE, themedStyles } from '../theme'

export function BottomBar({ children, style }: { children: ReactNode; style?: StyleProp<ViewStyle> }) {
  const styles = useStyles()
  const bottom = useBottomInset()
  // The larger of the inset and 12 counts, plus 8: an inset of 34 gives 42, an inset of 0 gives
  // 20. As `style` comes last, a `paddingBottom` in it replaces this sum.
  return <View style={[styles.bar, { paddingBottom: Math.max(bottom, 12) + 8 }, style]}>{children}</View>
}

const useStyles = themedStyles(theme => ({
  bar: {
    gap: 10,
    paddingTop: 12,
    paddingHorizontal: 20,
    borderTopWidth: SHAPE.borderWidth,
    borderTopColor: theme.line,
    backgroundColor: theme.bg,
  },
}))
