/*
 * Draws one answer of a poll in one of two forms: a mark to tick before the vote, or a percentage,
 * a count and a bar afterwards. It keeps no state: the card around it decides which form shows and
 * what is ticked, and gets the presses back. The role and the checked state stay the same in both
 * forms, so a screen reader can tell the user's own answer among the results too.
 */
import { View } from 'react-native'

import type { Poll } from '@/lib/records'
import { counted } from '@/lib/text/format'
import { holdForMenu } from '@/ui/gestures/holdForMenu'
import { Icon } from '@/ui/icons/Icon'
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { outlinedPill, TEXT, themedStyles, useTheme } from '@/ui/theme'

import { shareOf } from './pollRules'

/** An answer without votes still shows where its bar would be. */
const LEAST_BAR_PERCENT = 2

interface Props {
  poll: Poll
  option: Poll['options'][number]
  showsResult: boolean
  /**
   * Among results this is the user's own vote; among choices, what is picked but not yet sent.
   */
  ticked: boolean
  /** That of the bubble's text. */
  color: string
  onPress: () => unknown
  onLongPress: () => void
}

/** One answer of a poll, as a choice or with its share. */
export function PollOption({ poll, option: { text, votes }, showsResult, ticked, color, onPress, onLongPress }: Props) {
  const styles = useStyles()
  const { fillInk } = useTheme()
  // Measured against the people, not the votes: 2 votes from 3 voters give 67. Without voters it
  // is 0, and then the label says 0 % although the bar is still drawn 2 per cent wide.
  const share = shareOf(votes, poll.voters)
  const outline = { borderColor: color }
  return (
    <Pressable
      {...holdForMenu(onLongPress)}
      role={poll.multiple ? 'checkbox' : 'radio'}
      label={showsResult ? `${text}: ${share} %, ${counted(votes, 'голос', 'голоса', 'голосов')}` : text}
      aria-checked={ticked}
      disabled={poll.closed}
      onPress={onPress}
      style={[styles.option, { outlineColor: color }]}
    >
      <View style={styles.line}>
        {showsResult ? (
          <Text style={[styles.share, { color }]}>{share} %</Text>
        ) : (
          <View style={[styles.mark, outline, poll.multiple && styles.square, ticked && styles.ticked]}>
            {ticked && <Icon name="check" size={14} strokeWidth={2.6} color={fillInk} />}
          </View>
        )}
        <Text style={[styles.text, { color }]}>{text}</Text>
        {showsResult && <Text style={[styles.votes, { color }]}>{votes}</Text>}
      </View>
      {showsResult && (
        <View style={[styles.track, outline]}>
          <View
            style={[
              { width: `${Math.max(share, LEAST_BAR_PERCENT)}%`, backgroundColor: color },
              ticked && styles.ticked,
            ]}
          />
        </View>
      )}
    </Pressable>
  )
}

/**
 * The track's left margin of 52 is the share's width of 44 plus the line's gap of 8, so the bar
 * begins right under the answer's text. Change these three together. `ticked` comes after the
 * bar's own colour in its style list and so replaces it.
 */
const useStyles = themedStyles(theme => ({
  option: { gap: 3, paddingVertical: 4, outlineOffset: 2 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  share: { ...TEXT.smallLabel(theme), width: 44, flexShrink: 0, textAlign: 'right' },
  mark: { ...outlinedPill(theme), width: 22, height: 22, alignItems: 'center', justifyContent: 'center' },
  square: { borderRadius: 6 },
  ticked: { backgroundColor: theme.fillStrong },
  // Without `minWidth` a browser won't break a word that is longer than the line.
  text: { ...TEXT.body(theme), flexGrow: 1, flexShrink: 1, minWidth: 0 },
  votes: { ...TEXT.caption(theme), opacity: 0.75 },
  track: {
    ...outlinedPill(theme),
    height: 10,
    flexDirection: 'row',
    marginLeft: 52,
    overflow: 'hidden',
    borderWidth: 1,
  },
}))
