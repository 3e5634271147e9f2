/*
 * Draws the host of a meeting as avatar, name and badge, in one of two wrappers. With onPress it
 * is a button named after the host; without, a plain view that lets touches through.
 */
import { View } from 'react-native'

import type { Activity } from '@/lib/records'
import { Avatar } from '@/ui/faces/Avatar'
import { Icon } from '@/ui/icons/Icon'
import { Pressable } from '@/ui/Pressable'
import { Text, useTextScale } from '@/ui/Text'
import { SHAPE, TEXT, themedStyles, useTheme } from '@/ui/theme'

/** Of the host, in type of the normal size. Where the join button leaves less, it goes beneath. */
const LEAST_WIDTH = 104

/** Who hosts the meeting of a card; experienced organizers carry a badge. */
export function CardHost({ host, onPress }: { host: Activity['host']; onPress?: () => void }) {
  const styles = useStyles()
  const { bg } = useTheme()
  // The least width grows with the user's text size: at a scale of 1.5 it is 104 × 1.5 = 156. It
  // is a flex basis, so the host can still grow into free space or shrink.
  const room = { flexBasis: LEAST_WIDTH * useTextScale() }
  // Shared by both wrappers, so they look alike. The level is compared with 0 because a bare 0
  // before && would itself be rendered, and React Native doesn't allow that outside a Text.
  const content = (
    <>
      <Avatar {...host} size={32} />
      <Text maxFontSizeMultiplier={1.4} numberOfLines={1} style={styles.name}>
        {host.name}
      </Text>
      {host.organizerLevel > 0 && (
        <View style={styles.badge}>
          <Icon name="check" size={10} color={bg} strokeWidth={4} />
        </View>
      )}
    </>
  )
  // Styled with pointerEvents 'none', so a press on the host goes to whatever lies beneath it.
  if (!onPress) return <View style={[styles.host, room, styles.still]}>{content}</View>
  return (
    <Pressable
      label={host.name}
      hitSlop={6}
      onPress={onPress}
      style={({ pressed }) => [styles.host, room, pressed && styles.pressed]}
    >
      {content}
    </Pressable>
  )
}

const useStyles = themedStyles(theme => ({
  host: { flexDirection: 'row', alignItems: 'center', gap: 8, flexGrow: 1, flexShrink: 1 },
  still: { pointerEvents: 'none' },
  pressed: { opacity: 0.7 },
  name: { ...TEXT.label(theme), flexShrink: 1 },
  badge: {
    width: 16,
    height: 16,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: SHAPE.radiusPill,
    backgroundColor: theme.ink,
  },
}))
