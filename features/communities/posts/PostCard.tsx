/** One post: in the feed a card that opens it, on its own page the whole of it. */
import { View } from 'react-native'

import type { CommunityPost } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { formatDateTimeShort } from '@/lib/text/format'
import { Avatar } from '@/ui/faces/Avatar'
import { holdForMenu } from '@/ui/gestures/holdForMenu'
import { ForwardIcon } from '@/ui/icons/ForwardIcon'
import { Icon } from '@/ui/icons/Icon'
import { LinkText } from '@/ui/messages/LinkText'
import type { Anchor } from '@/ui/messages/menuPlacement'
import { Pill } from '@/ui/pills/Pill'
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { outlinedCard, SHAPE, TEXT, themedStyles, useTheme } from '@/ui/theme'

import { LinkCard } from './LinkCard'
import { PostPhotos } from './PostPhotos'
import { commentsLabel, HOLD_MS } from './postRules'
import { useHold } from './useHold'

interface Props {
  post: CommunityPost
  /** For the post's own page: the whole text, and nothing to press but photos and links. */
  compact?: boolean
  onPress?: () => void
  /**
   * The anchor may be null, so the caller's menu has to manage without a position.
   */
  onLongPress?: (anchor: Anchor | null) => void
  /**
   * The index counts from 0, as in `photoUrls`.
   */
  onPhoto?: (index: number) => void
  /** Offers to call a meeting. */
  onGather?: () => void
}

/**
 * The author, photos, text and link are built once and framed in two ways: compact puts them in a
 * plain view, the feed in a pressable card with a comments bar and, given `onGather`, a pill.
 */
export function PostCard({ post, compact = false, onPress, onLongPress, onPhoto, onGather }: Props) {
  const styles = useStyles()
  const { ink, muted } = useTheme()
  // One `hold` serves the photos, text, link, comments bar and card alike. The innermost pressable
  // takes the touch, so a hold given to the card alone would be lost over the others. Without
  // `onLongPress` it calls nothing.
  const { ref, hold } = useHold(anchor => onLongPress?.(anchor))
  const { text, photoUrls, linkPreview, commentCount } = post

  // Photos stand outside `words`, whose side padding would keep them from the card's edges.
  // Outside compact, the text is cut at 12 lines and answers a hold; in compact it gets neither
  // the limit nor the handler.
  const content = (
    <>
      <AuthorLine post={post} />
      {photoUrls.length > 0 && <PostPhotos urls={photoUrls} onPhoto={onPhoto} onLongPress={hold} />}
      <View style={styles.words}>
        <LinkText text={text} style={styles.text} {...(!compact && { numberOfLines: 12, onLongPress: hold })} />
        {linkPreview && <LinkCard preview={linkPreview} onLongPress={hold} />}
      </View>
    </>
  )
  // This return must stay below the hooks, which have to run in the same order on every render.
  if (compact) return <View style={styles.card}>{content}</View>

  // Spread on both the card and the bar inside it: the bar takes the touches that land on it, so
  // it needs the same press and hold.
  const presses = { ...holdForMenu(hold, HOLD_MS), onPress }
  // With 3 comments the label comes from `commentsLabel`, with 0 it is an invitation to write one.
  // The bar also speaks it, with the author's name as a hint to tell one post's bar from
  // another's.
  const comments = commentCount > 0 ? commentsLabel(commentCount) : 'Прокомментировать'
  // `collapsable={false}` keeps React Native from dropping this view as mere layout, which would
  // leave `ref` without a native view. `tabIndex={-1}` takes the outer pressable out of the
  // keyboard's order, and the bar inside stays reachable.
  return (
    <View ref={ref} collapsable={false} style={styles.card}>
      {/* As one button it would hide its links and photos from a screen reader: there, its comments bar stands for it. */}
      <Pressable {...presses} role="article" label={post.author.name} accessible={false} tabIndex={-1}>
        {content}
        <Pressable {...presses} label={comments} accessibilityHint={post.author.name} style={styles.bar}>
          <Icon name="chat" size={18} color={ink} />
          <Text style={styles.comments}>{comments}</Text>
          <ForwardIcon color={muted} />
        </Pressable>
        {onGather && (
          <View style={styles.gather}>
            <Pill size="sm" label="Собрать встречу ›" accessibilityHint={post.author.name} onPress={onGather} />
          </View>
        )}
      </Pressable>
    </View>
  )
}

/**
 * The byline's `flex: 1` keeps the pin at the right end, and a long name is cut to one line rather
 * than pushing it out.
 */
function AuthorLine({ post: { author, createdAt, editedAt, pinned } }: { post: CommunityPost }) {
  const styles = useStyles()
  return (
    <View style={styles.author}>
      <Avatar {...author} size={32} tone="ink" />
      <View style={styles.byline}>
        <Text numberOfLines={1} style={styles.name}>
          {author.name}
        </Text>
        <Text style={styles.time}>{dotted(formatDateTimeShort(createdAt), editedAt && 'изменено')}</Text>
      </View>
      {pinned && (
        <View style={styles.pin}>
          <Text style={styles.pinText}>Закреплено</Text>
        </View>
      )}
    </View>
  )
}

/**
 * Shared by the author line, the words, the bar and the pill, so that their left edges line up.
 */
const INSET = 16

/**
 * `overflow: 'hidden'` clips the photos to the card's frame. It would also cut an outline drawn
 * around the bar, hence the negative `outlineOffset`, which draws it inside.
 */
const useStyles = themedStyles(theme => ({
  card: { ...outlinedCard(theme), overflow: 'hidden', backgroundColor: theme.surface },
  author: { flexDirection: 'row', alignItems: 'center', gap: 10, padding: INSET },
  byline: { flex: 1 },
  name: TEXT.label(theme),
  time: TEXT.caption(theme),
  pin: { paddingVertical: 4, paddingHorizontal: 10, borderRadius: SHAPE.radiusPill, backgroundColor: theme.ink },
  pinText: { ...TEXT.badge(theme), color: theme.bg },
  words: { gap: 10, paddingHorizontal: INSET, paddingBottom: INSET },
  text: TEXT.paragraph(theme),
  bar: {
    minHeight: 46,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: INSET,
    borderTopWidth: 1,
    borderTopColor: theme.line,
    outlineOffset: -4,
  },
  comments: { ...TEXT.label(theme), flex: 1 },
  gather: { alignItems: 'flex-start', paddingHorizontal: INSET, paddingBottom: INSET },
}))
