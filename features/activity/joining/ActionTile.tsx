/*
 * Draws an icon over a short label, with a count on the icon when something new waits. The props
 * are exported because the dock builds its tiles as plain objects and spreads them into this
 * component.
 */
import { View } from 'react-native'

import { Icon, type IconName } from '@/ui/icons/Icon'
import { CountBadge } from '@/ui/pills/CountBadge'
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { outlinedCard, PRESSED, TEXT, themedStyles, useTheme } from '@/ui/theme'

export interface ActionTileProps {
  icon: IconName
  label: string
  onPress: () => void
  /** How many new things wait there. */
  badge?: number
}

/** One of a few equal ways that stand side by side in the dock. */
export function ActionTile({ icon, label, onPress, badge = 0 }: ActionTileProps) {
  const styles = useStyles()
  const { ink } = useTheme()
  // Screen readers hear the count as part of the label, as in «Чат, новых: 3»; with a count of 0
  // both the badge and the addition are left out.
  return (
    <Pressable
      label={badge > 0 ? `${label}, новых: ${badge}` : label}
      onPress={onPress}
      style={({ pressed }) => [styles.tile, pressed && PRESSED]}
    >
      <View>
        <Icon name={icon} size={22} color={ink} />
        {badge > 0 && <CountBadge count={badge} style={styles.badge} />}
      </View>
      <Text numberOfLines={2} style={styles.label}>
        {label}
      </Text>
    </Pressable>
  )
}

/**
 * `flex: 1` gives tiles in one row equal widths. The badge starts 15 points into the 22-point icon
 * and 6 above it, so it overlaps the upper right corner without moving the label.
 */
const useStyles = themedStyles(theme => ({
  tile: {
    ...outlinedCard(theme),
    flex: 1,
    minHeight: 48,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    paddingVertical: 8,
    paddingHorizontal: 2,
    backgroundColor: theme.surface,
  },
  badge: { position: 'absolute', top: -6, left: 15 },
  label: { ...TEXT.smallLabel(theme), textAlign: 'center' },
}))
