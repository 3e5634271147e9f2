/*
 * Lays out the reactions as chips and, after them, one caption with the time, a mark for an edited
 * message and the delivery word. The caption is joined by dotted from parts that may be absent.
 * Own messages are aligned to the right.
 */
import { View } from 'react-native'

import type { Message } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { formatClock } from '@/lib/text/format'
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { outlinedPill, TEXT, themedStyles, Type } from '@/ui/theme'

/**
 * Holds only the statuses with words of their own; an own message with another status, or with
 * none, reads "доставлено".
 */
const STATUS_WORDS: Record<string, string | undefined> = {
  failed: 'не отправлено',
  sending: 'отправляется',
  read: 'прочитано',
}

interface Props {
  message: Message
  mine: boolean
  /**
   * Gets the emoji alone, whether or not the user has already chosen it, so the caller has to tell
   * adding from taking back.
   */
  onReact: (emoji: string) => Promise<void>
}

/** The line under a bubble: reactions, the time, and how far an own message has come. */
export function MessageFacts({ message: { reactions = [], createdAt, editedAt, status }, mine, onReact }: Props) {
  const styles = useStyles()
  // False for other people's messages, which show no delivery word.
  const statusWord = mine && (STATUS_WORDS[status ?? ''] ?? 'доставлено')
  return (
    <View style={[styles.line, mine && styles.mine]}>
      {reactions.map(({ emoji, count, mine: isChosen }) => (
        <Pressable
          key={emoji}
          label={`Реакция ${emoji}, ${count}`}
          aria-selected={isChosen}
          hitSlop={{ top: 8, bottom: 8, left: 3, right: 3 }}
          onPress={() => onReact(emoji)}
          style={[styles.chip, isChosen && styles.chosen]}
        >
          <Text style={[styles.reaction, isChosen && styles.chosenReaction]}>
            {count > 1 ? `${emoji} ${count}` : emoji}
          </Text>
        </Pressable>
      ))}
      <Text style={[styles.facts, status === 'failed' && styles.failed]}>
        {dotted(formatClock(createdAt), editedAt && 'изменено', statusWord)}
      </Text>
    </View>
  )
}

/**
 * The smallest chip is 38 by 28; with the hitSlop of 3 at each side and 8 above and below, its
 * touch area comes to 44 by 44. Changing one of these means adjusting the other.
 */
const useStyles = themedStyles(theme => ({
  line: { maxWidth: '100%', flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 5 },
  mine: { justifyContent: 'flex-end' },
  chip: {
    ...outlinedPill(theme),
    minWidth: 38,
    minHeight: 28,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 7,
    outlineOffset: 2,
  },
  chosen: { backgroundColor: theme.fillStrong },
  reaction: TEXT.smallLabel(theme),
  chosenReaction: { color: theme.fillInk },
  facts: { ...TEXT.caption(theme), paddingHorizontal: 2, fontSize: Type.micro },
  failed: { color: theme.danger },
}))
