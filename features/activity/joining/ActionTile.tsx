import { View } from 'react-native'

import { badgeCount } from '@/lib/text/format'
import { Icon, type IconName } from '@/ui/icons/Icon'
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { Fonts, outlinedCard, PRESSED, SHAPE, TEXT, themedStyles, Type, useTheme } from '@/ui/theme'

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
  return (
    <Pressable
      label={badge > 0 ? `${label}, новых: ${badge}` : label}
      onPress={onPress}
      style={({ pressed }) => [styles.tile, pressed && PRESSED]}
    >
      <View>
        <Icon name={icon} size={22} color={ink} />
        {badge > 0 && (
          <View style={styles.badge}>
            <Text style={styles.count}>{badgeCount(badge)}</Text>
          </View>
        )}
      </View>
      <Text numberOfLines={2} style={styles.label}>
        {label}
      </Text>
    </Pressable>
  )
}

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
  badge: {
    position: 'absolute',
    top: -8,
    left: 12,
    minWidth: 20,
    minHeight: 20,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 4,
    borderRadius: SHAPE.radiusPill,
    backgroundColor: theme.fillStrong,
  },
  count: { fontFamily: Fonts.bold, fontSize: Type.micro, color: theme.fillInk },
  label: { ...TEXT.smallLabel(theme), textAlign: 'center' },
}))
