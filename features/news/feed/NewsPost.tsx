/*
 * Lays out one news card: photos, source and day, action icons, title, text, heard badge and the
 * two main buttons. The list belongs to the parent: the card passes results up through its
 * callbacks and keeps for itself just whether the report sheet is open. Liking and removing a
 * duplicate are left to their own buttons, while the trash icon asks for confirmation here.
 */
import { useState } from 'react'
import { View } from 'react-native'

import { askUser } from '@/lib/device/dialogs/askUser'
import type { NewsItem } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { dateFromKey, dayAndMonth, dayKey } from '@/lib/text/format'
import { IconButton } from '@/ui/buttons/IconButton'
import { Text } from '@/ui/Text'
import { raisedCard, TEXT, themedStyles } from '@/ui/theme'

import { DuplicateButton } from './DuplicateButton'
import { HeardBadge } from './HeardBadge'
import { LikeButton } from './LikeButton'
import { ListenButton } from './ListenButton'
import { NewsReportSheet } from './NewsReportSheet'
import { PostPhotos } from './PostPhotos'
import { ReadButton } from './ReadButton'

/** 3 марта; what is no day of the calendar stays as it came. */
const dayLabel = (day: string): string =>
  day && dayKey(dateFromKey(day)) === day ? dayAndMonth(dateFromKey(day)) : day

interface Props {
  post: NewsItem
  /**
   * Handed on to the heart, which calls it after its request has succeeded, so the parent may
   * treat the value as confirmed.
   */
  onLiked: (post: NewsItem, liked: boolean) => void
  /** The user wants it gone. */
  onDismiss: (post: NewsItem) => void
  /** The service has taken it down. */
  onRemoved: (post: NewsItem) => void
}

export function NewsPost({ post, onLiked, onDismiss, onRemoved }: Props) {
  const styles = useStyles()
  // The sheet stays mounted while this is false and is merely told to be invisible, which is what
  // lets its typed text outlive a close.
  const [isReporting, setIsReporting] = useState(false)

  // Sends nothing itself: after a yes the parent hides the post and tells the service. Any falsy
  // answer leaves the card as it was.
  const dismiss = async () => {
    const agreed = await askUser({
      title: 'Удалить новость?',
      message: 'Материал нерелевантный: похожие темы перестанут попадать в выпуски.',
      confirm: 'Удалить',
      danger: true,
    })
    if (agreed) onDismiss(post)
  }

  return (
    <View role="article" aria-label={post.title} style={styles.card}>
      {post.photos.length > 0 && <PostPhotos photos={post.photos} />}
      <View style={styles.body}>
        <View style={styles.head}>
          <Text numberOfLines={2} style={styles.source}>
            {dotted(post.sourceName, dayLabel(post.day))}
          </Text>
          <IconButton
            icon="flag"
            size={20}
            muted
            label={`Сообщить о неточности: ${post.title}`}
            onPress={() => setIsReporting(true)}
          />
          <LikeButton post={post} onLiked={onLiked} />
          <DuplicateButton post={post} onRemoved={onRemoved} />
          <IconButton
            icon="trash"
            size={20}
            muted
            label={`Удалить как нерелевантную: ${post.title}`}
            onPress={dismiss}
          />
        </View>
        <Text role="heading" level={2} style={styles.title}>
          {post.title}
        </Text>
        {!!post.text && <Text style={styles.summary}>{post.text}</Text>}
        <HeardBadge id={post.id} />
        <View style={styles.buttons}>
          <ReadButton post={post} />
          <ListenButton post={post} />
        </View>
      </View>
      <NewsReportSheet post={post} visible={isReporting} onClose={() => setIsReporting(false)} />
    </View>
  )
}

/**
 * The source line takes the width that the icons leave, which keeps them at the right edge. The
 * buttons may wrap, because each has a minimum width that a narrow card can't fit twice.
 */
const useStyles = themedStyles(theme => ({
  card: raisedCard(theme),
  body: { gap: 8, padding: 14, paddingBottom: 16 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 16 },
  source: { ...TEXT.caption(theme), flex: 1 },
  title: { ...TEXT.title(theme), lineHeight: 22 },
  summary: TEXT.note(theme),
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 10, marginTop: 4 },
}))
