/** The dark call-out card. */
import type { ReactNode } from 'react'
import { type StyleProp, View, type ViewStyle } from 'react-native'

import { hardShadow, SHAPE, themedStyles } from '../theme'

export function InkCard({ children, style }: { children: ReactNode; style?: StyleProp<ViewStyle> }) {
  const styles = useStyles()
  return <View style={[styles.card, style]}>{children}</View>
}

/**
 * The fill is `theme.ink`, so text placed inside needs another colour than the usual ink. The
 * spread makes a copy of the theme with another shadow for this one call and leaves the shared
 * theme untouched.
 */
const useStyles = themedStyles(theme => ({
  card: {
    gap: 12,
    padding: 16,
    borderRadius: SHAPE.radiusCard + 4,
    borderWidth: SHAPE.borderWidth,
    borderColor: theme.ink,
    backgroundColor: theme.ink,
    // The usual shadow has the card's own colour.
    ...hardShadow({ ...theme, shadow: theme.muted }, SHAPE.shadow.card),
  },
}))
