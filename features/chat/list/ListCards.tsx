/** The cards of the chat list: a chat, and a message that the search has found. */
import { View } from 'react-native'

import type { ChatRow, MessageHit } from '@/lib/records'
import { firstNameOf, listedChatTime } from '@/lib/text/format'
import { PressableCard } from '@/ui/cards/PressableCard'
import { holdForMenu } from '@/ui/gestures/holdForMenu'
import { Icon, type IconName } from '@/ui/icons/Icon'
import { CountBadge } from '@/ui/pills/CountBadge'
import { Text } from '@/ui/Text'
import { outlinedPill, SHAPE, TEXT, themedStyles, useTheme } from '@/ui/theme'

import { chatPhaseLine } from '../meeting/phaseWords'
import { ChatPicture } from './ChatPicture'
import { type ChatName, chatOfHit, type ChatTarget, isMeetingRow, targetOf } from './chatRows'
import { Highlight } from './Highlight'
import { snippetAround } from './matches'

const HOLD_MS = 350
/**
 * Limits how far the system's font size enlarges the times. They don't shrink in their line, so
 * larger ones would take the room from the chat's name.
 */
const TIME_SCALE_CAP = 1.4

interface ChatCardProps {
  row: ChatRow
  term: string
  now: number
  /** Stands in the pane beside the list. */
  isOpen: boolean
  onOpen: (chat: ChatName) => void
  onMenu: (chat: ChatTarget) => void
}

/**
 * Everything but the picture, preview, time and phase is read from the target, which has defaults
 * for absent fields. The same object goes to onOpen and onMenu, so the menu works with the state
 * that the card shows.
 */
export function ChatCard({ row, term, now, isOpen, onOpen, onMenu }: ChatCardProps) {
  const styles = useStyles()
  const chat = targetOf(row)
  const { kind, name, muted, pinned, unread, unreadMark } = chat
  // Only chats of meetings and communities can count as empty; for them a missing hasMessages is
  // taken as no messages. A direct chat shows its preview as it is.
  const isEmpty = kind !== 'direct' && !('hasMessages' in row && row.hasMessages)
  const preview = isEmpty ? 'Пока ни одного сообщения' : row.preview
  // A meeting's chat without messages shows no time, while an empty community chat still shows the
  // one in its row. The empty string keeps the Text in place.
  const time = row.time && !(isEmpty && kind === 'activity') ? listedChatTime(row.time, now) : ''
  // False for anything but a meeting, which leaves the tag out below.
  const phase = isMeetingRow(row) && chatPhaseLine(row.startsAt, row.goingCount, now, row.endsAt)

  // The count goes before the mark: the dot shows only if unread is 0 and unreadMark is set, so a
  // chat never has both. The styles for the open chat come last in their arrays, because later
  // entries win.
  return (
    <PressableCard
      {...holdForMenu(() => onMenu(chat), HOLD_MS)}
      label={null}
      aria-current={isOpen}
      onPress={() => onOpen(chat)}
      style={[styles.card, isOpen && styles.openCard]}
    >
      <ChatPicture row={row} />
      <View style={styles.words}>
        {phase && (
          <View style={[styles.tag, phase.now && styles.nowTag]}>
            <Text style={[styles.tagText, phase.now && styles.nowTagText]}>{phase.text}</Text>
          </View>
        )}
        <View style={styles.line}>
          <Highlight text={name} term={term} numberOfLines={1} style={styles.name} />
          {muted && <Mark icon="bellOff" label="без уведомлений" />}
          {pinned && <Mark icon="pinned" label="закреплён" />}
          <Text maxFontSizeMultiplier={TIME_SCALE_CAP} style={[styles.time, isOpen && styles.openText]}>
            {time}
          </Text>
        </View>
        <View style={styles.line}>
          <Text numberOfLines={1} style={[styles.preview, isOpen && styles.openText]}>
            {preview}
          </Text>
          {unread > 0 ? (
            <CountBadge count={unread} of="непрочитанных" />
          ) : (
            unreadMark && <View role="img" aria-label="Помечен непрочитанным" style={styles.dot} />
          )}
        </View>
      </View>
    </PressableCard>
  )
}

/**
 * An icon alone says nothing to a screen reader, so the wrapper is an image with a label. Here
 * muted is the theme's colour, not the chat's setting of that name.
 */
function Mark({ icon, label }: { icon: IconName; label: string }) {
  const { muted } = useTheme()
  return (
    <View role="img" aria-label={label}>
      <Icon name={icon} size={14} color={muted} />
    </View>
  )
}

interface HitCardProps extends Pick<ChatCardProps, 'term' | 'now' | 'onOpen'> {
  hit: MessageHit
}

export function HitCard({ hit, term, now, onOpen }: HitCardProps) {
  const styles = useStyles()
  // Without a sender's name the prefix is empty too, so no lone colon stands before the text.
  const sender = hit.mine ? 'Вы' : firstNameOf(hit.senderName)
  const prefix = sender && `${sender}: `
  // The snippet is cut first and marked afterwards. Its white space is collapsed and its beginning
  // may be gone, so positions found in the full text wouldn't fit it. A message without text gives
  // an empty snippet.
  const snippet = snippetAround(hit.text ?? '', term)
  return (
    <PressableCard label={null} onPress={() => onOpen(chatOfHit(hit))} style={styles.card}>
      <View style={styles.words}>
        <View style={styles.line}>
          <Text numberOfLines={1} style={styles.name}>
            {hit.chatName}
          </Text>
          <Text maxFontSizeMultiplier={TIME_SCALE_CAP} style={styles.time}>
            {listedChatTime(hit.createdAt, now)}
          </Text>
        </View>
        <Text numberOfLines={2} style={styles.snippet}>
          {prefix}
          <Highlight text={snippet} term={term} />
        </Text>
      </View>
    </PressableCard>
  )
}

/**
 * In a line the name may shrink and the time may not, so a long name is cut and the time stays
 * whole. The automatic left margin pushes the time to the right edge, past the icons.
 */
const useStyles = themedStyles(theme => ({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    marginBottom: 10,
    paddingVertical: 10,
    paddingHorizontal: 12,
  },
  openCard: { backgroundColor: theme.panel },
  openText: { color: theme.ink },
  words: { flex: 1, gap: 1 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  name: { ...TEXT.strong(theme), flexShrink: 1 },
  time: { ...TEXT.caption(theme), flexShrink: 0, marginLeft: 'auto' },
  preview: { ...TEXT.meta(theme), flex: 1 },
  snippet: TEXT.meta(theme),
  dot: { width: 10, height: 10, borderRadius: SHAPE.radiusPill, backgroundColor: theme.ink },
  tag: { ...outlinedPill(theme), alignSelf: 'flex-start', marginBottom: 2, paddingHorizontal: 8, borderWidth: 1 },
  nowTag: { backgroundColor: theme.ink },
  tagText: TEXT.badge(theme),
  nowTagText: { color: theme.bg },
}))
