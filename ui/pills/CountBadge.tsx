/*
 * Draws a number in a small filled pill, shortened by `badgeCount` unless `exact` is set. With
 * `of` the whole pill is read as one image, and its spoken text keeps the full number.
 */
import { type StyleProp, View, type ViewStyle } from 'react-native'

import { badgeCount } from '@/lib/text/format'
import { Text } from '../Text'
import { outlinedPill, TEXT, themedStyles } from '../theme'

interface Props {
  /**
   * The pill is drawn at 0 too, so hiding it is up to the caller.
   */
  count: number
  /** Tells a screen reader what is counted: непрочитанных. */
  of?: string
  /** Shows the number above 99, too. */
  exact?: boolean
  style?: StyleProp<ViewStyle>
}

/** How many messages or requests wait. */
export function CountBadge({ count, of, exact, style }: Props) {
  const styles = useStyles()
  return (
    <View {...(!!of && { role: 'img', 'aria-label': `${of}: ${count}` })} style={[styles.badge, style]}>
      <Text style={styles.count}>{exact ? count : badgeCount(count)}</Text>
    </View>
  )
}

/**
 * The sizes are minimums, so longer numbers widen the pill.
 */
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
