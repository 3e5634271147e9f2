/*
 * Keeps the actions within reach at the bottom: a bills tile for those on a bill, the bar with
 * chat and joining, and a row of tiles for people inside. The view flags decide which rows appear,
 * and `useTiles` decides what the last one holds. A host who previews the page counts as a guest
 * here, so the chat button and the tiles go and a caption says why. The dock is positioned over
 * the page, which has to leave room for it in its own padding.
 */
import { useRouter } from 'expo-router'
import { View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { openActivityChat } from '@/lib/activities/openActivity'
import type { MeetingPhase } from '@/lib/activities/phases'
import type { ActivityView } from '@/lib/activities/rules'
import { useShieldAfterMove } from '@/lib/device/taps/useShieldAfterMove'
import type { Activity } from '@/lib/records'
import { Icon } from '@/ui/icons/Icon'
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { Fonts, PRESSED, raisedPill, SHAPE, themedStyles, Type, useTheme } from '@/ui/theme'

import { ActionTile, type ActionTileProps } from './ActionTile'
import { JoinArea } from './JoinArea'
import { billsTile } from './ownBills'
import type { Membership } from './useMembership'

interface Props {
  activity: Activity
  view: ActivityView
  phase: MeetingPhase
  membership: Membership
  /** The invitation that brought the viewer here. */
  guestRef?: string
  /** Whoever isn't in has bills there all the same. */
  isOnBill: boolean
}

/** Stays at the bottom edge over the page: chat, the join button, and the ways that matter on the day. */
export function ActivityDock(props: Props) {
  // All hooks, `useTiles` among them, run before the early return, so a change of status can't
  // alter their order.
  const styles = useStyles()
  const { bottom } = useSafeAreaInsets()
  const { activity, view, isOnBill } = props
  const { isHost, isActingHost, joined, cancelled, isOpen } = view
  const isPreview = isHost && !isActingHost
  // A preview overrides both ways of being inside, even for a host who has joined as well.
  const isInside = (joined || isHost) && !isPreview
  const tiles = useTiles(props)
  const showsTiles = isInside && tiles.length > 0
  // Keyed by `isOnBill`, the value whose change adds or removes the bills row. The resulting style
  // goes on that row, which appears where something else may just have been.
  const shield = useShieldAfterMove(String(isOnBill))
  // After a cancellation the join bar is gone, so the dock stays only if there are tiles or bills
  // to reach.
  if (cancelled && !showsTiles && !isOnBill) return null
  // Clears the system's bottom inset but never goes below 12: an inset of 34 gives 34, an inset of
  // 0 gives 12.
  return (
    <View style={[styles.dock, { paddingBottom: Math.max(bottom, 12) }]}>
      {isPreview && <Text style={styles.caption}>Так видят гости</Text>}
      {/* It comes late: beneath, it would move the join button. */}
      {isOnBill && (
        <View style={[styles.tiles, shield]}>
          <ActionTile {...billsTile(activity)} />
        </View>
      )}
      {!cancelled && (
        <View style={styles.bar}>
          {isInside && isOpen && <ChatButton activity={activity} />}
          <JoinArea {...props} />
        </View>
      )}
      {showsTiles && (
        <View style={styles.tiles}>
          {tiles.map(tile => (
            <ActionTile key={tile.label} {...tile} />
          ))}
        </View>
      )}
    </View>
  )
}

/**
 * The unread count is spoken in the label, while the eye gets just a dot.
 */
function ChatButton({ activity }: { activity: Activity }) {
  const styles = useStyles()
  const { ink } = useTheme()
  const { chatUnread = 0 } = activity
  return (
    <Pressable
      testID="activity-chat-btn"
      label={chatUnread > 0 ? `Чат, новых: ${chatUnread}` : 'Чат'}
      onPress={() => openActivityChat(activity)}
      style={({ pressed }) => [styles.chat, pressed && PRESSED]}
    >
      <Icon name="chats" size={24} color={ink} />
      {chatUnread > 0 && <View style={styles.dot} />}
    </Pressable>
  )
}

/**
 * Lists the tiles from left to right. For hosts the list is never empty, as bills are added last
 * in any case. A guest of an open meeting that isn't a trip gets none on the eve with `billsToAct`
 * at 0; with 2 bills to act on, the bills tile appears.
 */
function useTiles({ activity, view, phase }: Props): ActionTileProps[] {
  const router = useRouter()
  const { id, type, billsToAct = 0, chatUnread } = activity
  const { isHost, finished, isOpen } = view
  // A trip costs something long before it begins, and so does what was called off.
  const mayHaveBills = type === 'trip' || !isOpen || phase === 'now' || billsToAct > 0
  if (!isHost && !mayHaveBills) return []

  // The id is put straight into a path below, so characters such as a slash must be escaped or
  // they would change the route.
  const route = encodeURIComponent(id)
  const tiles: ActionTileProps[] = []
  if (isHost && isOpen) {
    tiles.push({ icon: 'scanQr', label: 'Скан QR', onPress: () => router.push(`/checkin/${route}`) })
    tiles.push({ icon: 'users', label: 'Команда', onPress: () => router.push(`/organizers/${route}`) })
  }
  // The chat button in the bar needs an open activity; this tile keeps the chat in reach after the
  // end, with the unread count as its badge.
  if (finished) {
    tiles.push({ icon: 'chats', label: 'Чат', badge: chatUnread, onPress: () => openActivityChat(activity) })
  }
  tiles.push(billsTile(activity))
  return tiles
}

/**
 * `dock` is laid over the page from edge to edge and needs its own background, or the scrolled
 * text would show through. `dot` is placed absolutely inside the 56-point chat button, so its
 * coming and going doesn't shift the icon.
 */
const useStyles = themedStyles(theme => ({
  dock: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    gap: 12,
    paddingTop: 12,
    paddingHorizontal: 20,
    borderTopWidth: SHAPE.borderWidth,
    borderColor: theme.line,
    backgroundColor: theme.bg,
  },
  caption: { textAlign: 'center', fontFamily: Fonts.semiBold, fontSize: Type.label, color: theme.muted },
  bar: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  chat: { ...raisedPill(theme), width: 56, height: 56, alignItems: 'center', justifyContent: 'center' },
  dot: {
    position: 'absolute',
    top: 12,
    right: 12,
    width: 10,
    height: 10,
    borderRadius: SHAPE.radiusPill,
    borderWidth: 1,
    borderColor: theme.line,
    backgroundColor: theme.fillStrong,
  },
  tiles: { flexDirection: 'row', gap: 10 },
}))
