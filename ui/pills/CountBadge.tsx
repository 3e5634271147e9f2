import { type StyleProp, View, type ViewStyle } from 'react-native'

import { badgeCount } from '@/lib/text/format'
import { Text } from '../Text'
import { outlinedPill, TEXT, themedStyles } from '../theme'

/** How many messages wait. */
export function CountBadge({ count, style }: { count: number; style?: StyleProp<ViewStyle> }) {
  const styles = useStyles()
  return (
    <View style={[styles.badge, style]}>
      <Text style={styles.count}>{badgeCount(count)}</Text>
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  badge: {
    ...outlinedPill(theme),
    minWidth: 22,
    minHeight: 22,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 4,
    backgroundColor: theme.fillStrong,
  },
  count: { ...TEXT.badge(theme), color: theme.fillInk },
}))
