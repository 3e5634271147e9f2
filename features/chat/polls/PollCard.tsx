/** A poll in its bubble: the answers to choose from, and afterwards the results. */
import { useState } from 'react'
import { View } from 'react-native'

import { useBusy } from '@/lib/async/useBusy'
import type { Poll } from '@/lib/records'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { TextLink } from '@/ui/buttons/TextLink'
import { toggled } from '@/ui/choices/toggled'
import { FONT_SCALE_CAP, Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { PollOption } from './PollOption'
import { pollSubtitle, votersLine } from './pollRules'

interface Props {
  poll: Poll
  /** That of the bubble's text. */
  color: string
  /** Says by itself when it fails, and rejects: what was picked stays. */
  onVote: (optionIds: string[]) => Promise<void>
  onLongPress: () => void
}

/**
 * The poll itself comes from outside, while the ticks and the wish to change an answer are kept
 * here. A successful vote clears both, and the results then show because `poll.voted` has become
 * true in the props, not because of anything set here.
 */
export function PollCard({ poll, color, onVote, onLongPress }: Props) {
  const styles = useStyles()
  // Used only where several answers are allowed; with a single answer the tap itself is the vote.
  const [picked, setPicked] = useState<string[]>([])
  const [isSending, whileSending] = useBusy()
  const [isChanging, setIsChanging] = useState(false)

  // A closed poll shows its results even if the user was just changing an answer. An open one
  // shows them after a vote, until a change is asked for.
  const showsResults = poll.closed || (poll.voted && !isChanging)

  const vote = (optionIds: string[]) => {
    const reset = () => {
      setPicked([])
      setIsChanging(false)
    }
    // The empty second handler ends the rejection here, since `onVote` has already told the user.
    // `reset` is skipped in that case, so the ticks and the choosing state stay for another try.
    return whileSending(() => onVote(optionIds).then(reset, () => {}))
  }

  const press = (id: string) => {
    // Taps during a sending are dropped: they would start a second vote, or change ticks that
    // `reset` is about to clear.
    if (isSending) return
    if (!poll.multiple) return vote([id])
    // With several answers a tap only adds or removes a tick, and nothing is sent before the
    // button below. While results show, such a tap does nothing.
    if (!showsResults) setPicked(toggled(picked, id))
  }

  return (
    <View style={styles.card}>
      <View>
        <Text style={[styles.question, { color }]}>{poll.question}</Text>
        <Text balanced style={[styles.caption, { color }]}>
          {pollSubtitle(poll)}
        </Text>
      </View>
      <View role={poll.multiple ? 'group' : 'radiogroup'} aria-label={poll.question} style={styles.options}>
        {poll.options.map(option => (
          <PollOption
            key={option.id}
            poll={poll}
            option={option}
            showsResult={showsResults}
            ticked={showsResults ? option.mine : picked.includes(option.id)}
            color={color}
            onPress={() => press(option.id)}
            onLongPress={onLongPress}
          />
        ))}
      </View>
      {poll.multiple && !showsResults && (
        <PrimaryAction
          size="sm"
          label="Проголосовать"
          // As the answers above it: a message has no room for more.
          maxFontSizeMultiplier={FONT_SCALE_CAP}
          disabled={picked.length === 0}
          loading={isSending}
          onPress={() => vote(picked)}
          style={[styles.vote, { outlineColor: color }]}
        />
      )}
      {showsResults && (
        <View style={styles.foot}>
          <Text style={[styles.caption, { color }]}>{votersLine(poll.voters)}</Text>
          {!poll.closed && (
            <TextLink
              underlined
              label="Изменить ответ"
              onPress={() => setIsChanging(true)}
              style={{ outlineColor: color }}
              textStyle={[styles.change, { color }]}
            />
          )}
        </View>
      )}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  card: { width: 280, maxWidth: '100%', gap: 6 },
  options: { gap: 6 },
  question: TEXT.strong(theme),
  caption: { ...TEXT.caption(theme), opacity: 0.75 },
  vote: { marginVertical: 6 },
  foot: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    columnGap: 12,
  },
  change: TEXT.badge(theme),
}))
