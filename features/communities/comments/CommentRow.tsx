/*
 * Draws one comment as an avatar beside a bubble, with a quote of the comment it answers, if there
 * is one. A long press anywhere on the row is reported to the parent together with the place of
 * the bubble. The row keeps no record of the press itself: what can be done with the comment is up
 * to whoever passes `onLongPress`.
 */
import { View } from 'react-native'

import { useToday } from '@/lib/async/useNow'
import type { PostComment } from '@/lib/records'
import { formatChatTime } from '@/lib/text/format'
import { Avatar } from '@/ui/faces/Avatar'
import { holdForMenu } from '@/ui/gestures/holdForMenu'
import { LinkText } from '@/ui/messages/LinkText'
import type { Anchor } from '@/ui/messages/menuPlacement'
import { Quote } from '@/ui/messages/Quote'
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { outlinedCard, TEXT, themedStyles } from '@/ui/theme'

import { HOLD_MS } from '../posts/postRules'
import { useHold } from '../posts/useHold'

interface Props {
  comment: PostComment
  /**
   * The comment is passed back, so one function can serve a whole list. The anchor may be null,
   * and the receiver has to cope with that.
   */
  onLongPress: (comment: PostComment, anchor: Anchor | null) => void
}

export function CommentRow({ comment, onLongPress }: Props) {
  const styles = useStyles()
  const today = useToday()
  const { author, text, createdAt, replyTo } = comment
  // `hold` goes to the whole row but `ref` to the bubble alone, so the anchor describes the bubble
  // and not the avatar beside it. The bubble's `collapsable={false}` keeps React Native from
  // flattening that view away, which would leave nothing to measure.
  const { ref, hold } = useHold(anchor => onLongPress(comment, anchor))
  return (
    <View style={styles.place}>
      <Pressable {...holdForMenu(hold, HOLD_MS)} role="article" label={`${author.name}: ${text}`} style={styles.row}>
        <Avatar {...author} size={30} tone="ink" />
        <View ref={ref} collapsable={false} style={styles.bubble}>
          <View style={styles.head}>
            <Text numberOfLines={1} style={styles.name}>
              {author.name}
            </Text>
            <Text style={styles.time}>{formatChatTime(createdAt, today)}</Text>
          </View>
          {replyTo && <Quote title={replyTo.author.name} text={replyTo.text} />}
          <LinkText text={text} style={styles.text} />
        </View>
      </Pressable>
    </View>
  )
}

/**
 * `flex: 1` on the name takes the width that the time leaves, so a long name is cut to its one
 * line and the time stays whole at the right edge.
 */
const useStyles = themedStyles(theme => ({
  place: { paddingVertical: 5 },
  row: { flexDirection: 'row', gap: 8, outlineOffset: 2 },
  bubble: { ...outlinedCard(theme), flex: 1, gap: 4, paddingVertical: 8, paddingHorizontal: 12 },
  head: { flexDirection: 'row', alignItems: 'baseline', gap: 8 },
  name: { ...TEXT.smallLabel(theme), flex: 1 },
  time: TEXT.caption(theme),
  text: TEXT.body(theme),
}))
