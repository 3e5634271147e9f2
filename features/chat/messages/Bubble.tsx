/** What a message says: sender, quote, photo, text or poll, and the preview of its link. */
import type { Ref } from 'react'
import type { View } from 'react-native'

import { openProfile } from '@/lib/people/person'
import type { Message } from '@/lib/records'
import { holdForMenu } from '@/ui/gestures/holdForMenu'
import { bubbleCorner } from '@/ui/messages/bubbleCorner'
import { LinkText } from '@/ui/messages/LinkText'
import { Quote } from '@/ui/messages/Quote'
import { RemoteImage } from '@/ui/photos/RemoteImage'
import { HIDES_WHAT_IS_INSIDE, Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { outlinedCard, TEXT, themedStyles, useTheme } from '@/ui/theme'

import { gistOf, keyOf, spokenOf } from '../conversation/messageRules'
import { PollCard } from '../polls/PollCard'
import { LinkPreviewCard } from './LinkPreviewCard'
import type { ListActions } from './rowActions'

/**
 * The callbacks openPhoto and jumpTo come in through ListActions.
 */
interface Props extends ListActions {
  ref: Ref<View>
  id?: string
  message: Message
  mine: boolean
  /**
   * Has an effect on other people's messages alone, and only if the sender's name isn't empty.
   */
  showSenderName?: boolean
  onMenu: () => void
  onVote: (optionIds: string[]) => Promise<void>
}

/**
 * Stacks the parts of one message inside a pressable whose long press opens the menu. The parts
 * are independent, except that a poll takes the place of the text. A quoted message that was
 * deleted shows fixed words instead of its gist, and a quote without a sender's name is titled
 * "Сообщение".
 */
export function Bubble({ ref, id, message, mine, showSenderName, onMenu, onVote, openPhoto, jumpTo }: Props) {
  const { senderId, senderName, replyTo, imageUrl, poll, text, linkPreview } = message
  const styles = useStyles()
  const theme = useTheme()
  // An own bubble is filled with the ink colour, so what is written on it takes the background
  // colour. The quote, poll, text and link preview are all handed this one colour to stay readable
  // on either fill.
  const color = mine ? theme.bg : theme.ink
  // The outline of the pressables inside the bubble lies on its fill, so it follows the text's
  // colour.
  const ring = { outlineColor: color, outlineOffset: 2 }
  // Spread on the quote and the photo as well: the innermost pressable takes the touch, and
  // without these handlers a long press there would not open the menu.
  const hold = holdForMenu(onMenu)

  // An accessible element is read as a single whole, so on a platform where HIDES_WHAT_IS_INSIDE
  // holds, a bubble with a poll gives that up to keep the poll's options within reach. The key on
  // PollCard mounts it anew when this bubble is given another message, so no state carries over
  // from the earlier poll.
  return (
    <Pressable
      {...hold}
      ref={ref}
      id={id}
      role="article"
      label={spokenOf(message, mine)}
      accessible={!(poll && HIDES_WHAT_IS_INSIDE)}
      style={[styles.bubble, mine ? styles.mine : styles.theirs]}
    >
      {showSenderName && !mine && !!senderName && <Sender id={senderId} name={senderName} onMenu={onMenu} />}
      {replyTo && (
        <Pressable
          {...hold}
          label={null}
          accessibilityHint="К сообщению, на которое ответили"
          onPress={() => jumpTo(replyTo.id)}
          style={ring}
        >
          <Quote
            title={replyTo.senderName || 'Сообщение'}
            text={replyTo.deleted ? 'Сообщение удалено' : gistOf(replyTo)}
            imageUrl={replyTo.imageUrl}
            color={color}
          />
        </Pressable>
      )}
      {!!imageUrl && (
        <Pressable {...hold} label="Открыть фото" onPress={() => openPhoto(imageUrl)} style={ring}>
          <RemoteImage publicUrl={imageUrl} thumbWidth={768} style={styles.photo} />
        </Pressable>
      )}
      {poll ? (
        <PollCard key={keyOf(message)} poll={poll} color={color} onVote={onVote} onLongPress={onMenu} />
      ) : (
        !!text && <LinkText text={text} linkColor={color} style={[styles.text, { color }]} />
      )}
      {linkPreview && <LinkPreviewCard preview={linkPreview} color={color} onMenu={onMenu} />}
    </Pressable>
  )
}

function Sender({ id, name, onMenu }: { id: string | null; name: string; onMenu: () => void }) {
  const styles = useStyles()
  const label = (
    <Text numberOfLines={1} style={styles.sender}>
      {name}
    </Text>
  )
  // Without an id there is no profile to open. The plain name has no touch handling of its own, so
  // a long press on it goes to the bubble.
  if (!id) return label
  return (
    <Pressable
      {...holdForMenu(onMenu)}
      label={`Профиль: ${name}`}
      onPress={() => openProfile(id)}
      hitSlop={{ top: 16, bottom: 12, left: 12, right: 12 }}
      style={styles.senderButton}
    >
      {label}
    </Pressable>
  )
}

const useStyles = themedStyles(theme => ({
  bubble: {
    ...outlinedCard(theme),
    maxWidth: '100%',
    gap: 5,
    paddingVertical: 8,
    paddingHorizontal: 12,
    cursor: 'auto',
    outlineOffset: 4,
  },
  mine: { ...bubbleCorner(true), backgroundColor: theme.ink },
  theirs: { ...bubbleCorner(false), backgroundColor: theme.surface },
  sender: { ...TEXT.badge(theme), color: theme.muted },
  // What is written beneath would otherwise lie over its touch area.
  senderButton: { zIndex: 1, alignSelf: 'flex-start', maxWidth: '100%', marginBottom: -3, outlineOffset: 2 },
  photo: { width: 200, height: 200, marginVertical: 4, borderRadius: 10 },
  text: TEXT.paragraph(theme),
}))
