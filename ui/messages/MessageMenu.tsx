/** What a long press on a message, a post or a comment opens: it stays lit, with quick reactions and actions beside it. */
import { Modal, Platform, StyleSheet, useWindowDimensions, View } from 'react-native'

import { useOnLeave } from '@/lib/async/focus'

import { Icon, type IconName } from '../icons/Icon'
import { Pressable } from '../Pressable'
import { Backdrop } from '../sheets/Backdrop'
import { Text } from '../Text'
import { raisedCard, raisedPill, SHAPE, TEXT, themedStyles, useTheme } from '../theme'
import { bubbleCorner } from './bubbleCorner'
import { type Anchor, BAR_HEIGHT, CARD_PADDING, CARD_WIDTH, placeMenu, ROW_HEIGHT } from './menuPlacement'

const REACTIONS = ['👍', '❤\uFE0F', '🔥', '😄', '😮', '😢']

const DIM = 'rgba(0,0,0,0.45)'
/** Android 7 and 8 draw no shadow around the message, so there it is dimmed with the rest. */
const DIMS_ALL = Platform.OS === 'android' && Platform.Version < 28

export interface MenuAction {
  icon: IconName
  /** Also tells the actions of one list apart. */
  label: string
  danger?: boolean
  onPress: () => void
}

interface Props {
  /** The pressed message, as `measureAnchor` gives it. */
  anchor: Anchor | null
  /** Of a chat's message: the menu stands on its sender's side. */
  mine?: boolean
  actions: readonly MenuAction[]
  /** The user's reaction so far. */
  chosen?: string
  /** Without it there are no reactions. */
  onReact?: (emoji: string) => void
  /** Comes before every action and reaction, too. */
  onClose: () => void
}

export function MessageMenu({ anchor, mine, actions, chosen, onReact, onClose }: Props) {
  const styles = useStyles()
  const theme = useTheme()
  const place = placeMenu({ anchor, mine, rows: actions.length }, useWindowDimensions())
  useOnLeave(onClose)

  const closeAnd = (act: () => void) => () => {
    onClose()
    act()
  }

  return (
    <Modal
      aria-label="Действия с сообщением"
      onRequestClose={onClose}
      // iOS would not show the sheet of an action while the menu fades out.
      animationType={Platform.OS === 'ios' ? 'none' : 'fade'}
      transparent
      statusBarTranslucent
      navigationBarTranslucent
    >
      <Backdrop color={DIMS_ALL ? DIM : undefined} onPress={onClose}>
        <View style={[styles.lit, mine !== undefined && bubbleCorner(mine), place.lit]} />
      </Backdrop>
      {onReact && (
        <View style={[styles.bar, place.bar]}>
          {REACTIONS.map(emoji => (
            <Pressable
              key={emoji}
              label={`Реакция ${emoji}`}
              aria-selected={emoji === chosen}
              onPress={closeAnd(() => onReact(emoji))}
              style={({ pressed }) => [styles.reaction, emoji === chosen && styles.chosen, pressed && styles.faded]}
            >
              <Text maxFontSizeMultiplier={1.2} style={styles.emoji}>
                {emoji}
              </Text>
            </Pressable>
          ))}
        </View>
      )}
      <View style={[styles.card, place.card]}>
        {actions.map(({ icon, label, danger, onPress }, index) => {
          const color = danger ? theme.danger : theme.ink
          return (
            <Pressable
              key={label}
              label={label}
              onPress={closeAnd(onPress)}
              style={({ pressed }) => [styles.row, index > 0 && styles.divided, pressed && styles.pressedRow]}
            >
              <Icon name={icon} size={18} color={color} />
              <Text numberOfLines={1} style={[styles.label, { color }]}>
                {label}
              </Text>
            </Pressable>
          )
        })}
      </View>
    </Modal>
  )
}

const useStyles = themedStyles(theme => ({
  /** Its shadow dims all around it. */
  lit: {
    position: 'absolute',
    borderRadius: SHAPE.radiusCard,
    boxShadow: [{ offsetX: 0, offsetY: 0, spreadDistance: 4000, color: DIM }],
  },
  bar: {
    ...raisedPill(theme),
    position: 'absolute',
    height: BAR_HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 2,
    paddingHorizontal: 6,
  },
  reaction: {
    width: 38,
    height: 38,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: SHAPE.radiusPill,
    outlineOffset: -2,
  },
  chosen: { backgroundColor: theme.fillStrong },
  faded: { opacity: 0.6 },
  emoji: { fontSize: 22, color: theme.ink },
  card: {
    ...raisedCard(theme),
    position: 'absolute',
    width: CARD_WIDTH,
    overflow: 'hidden',
    paddingVertical: CARD_PADDING - SHAPE.borderWidth,
  },
  row: {
    height: ROW_HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 16,
    outlineOffset: -4,
  },
  divided: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: theme.muted },
  pressedRow: { backgroundColor: theme.panel },
  label: { ...TEXT.plain(theme), flexShrink: 1 },
}))
