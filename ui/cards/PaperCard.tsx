/** The ordinary card. */
import type { ReactNode } from 'react'
import { type StyleProp, View, type ViewStyle } from 'react-native'

import { hardShadow, SHAPE, themedStyles } from '../theme'

export function PaperCard({ children, style }: { children: ReactNode; style?: StyleProp<ViewStyle> }) {
  const styles = useStyles()
  // The caller's style comes last, so it can replace the padding, gap or fill.
  return <View style={[styles.card, style]}>{children}</View>
}

/**
 * The radius is the same sum as in `InkCard`: change both together to keep the cards alike.
 */
const useStyles = themedStyles(theme => ({
  card: {
    gap: 8,
    padding: 16,
    borderRadius: SHAPE.radiusCard + 4,
    borderWidth: SHAPE.borderWidth,
    borderColor: theme.line,
    backgroundColor: theme.surface,
    ...hardShadow(theme, SHAPE.shadow.card),
  },
}))
