/*
 * Draws a meeting as a row that opens it when pressed and, where rowJoinLabel gives a label,
 * carries a join button. The labels are worked out afresh from the activity and now at each
 * render, so the caller's clock decides what the row says. The area that opens the meeting is a
 * sibling beneath the content, not a parent around it. That is why the press state is kept in the
 * component and the summary lets touches fall through.
 */
import { type ReactNode, useState } from 'react'
import { StyleSheet, View } from 'react-native'

import { goingOf } from '@/lib/activities/feed/firstMeeting'
import { openActivity } from '@/lib/activities/openActivity'
import { useBusy } from '@/lib/async/useBusy'
import type { Activity } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { Avatar } from '@/ui/faces/Avatar'
import { Pressable } from '@/ui/Pressable'
import { Text, useTextScale } from '@/ui/Text'
import { PRESSED, raisedCard, TEXT, themedStyles, WORDS_AND_BUTTON } from '@/ui/theme'

import { askedLabel, rowJoinLabel } from '../../cards/cardTexts'
import { rowLabel } from '../meetings/timeLabels'

interface Props {
  activity: Activity
  now: number
  onJoin: (activity: Activity) => Promise<void>
  /** Stands before the join button. */
  trailing?: ReactNode
}

/** The least room for the host's face and a few words. */
const SUMMARY_WIDTH = 190

export function MeetingRow({ activity, now, onJoin, trailing }: Props) {
  const styles = useStyles()
  // The least width grows with the reader's text size: at a scale of 1.5 it is 285 instead of 190.
  const minWidth = SUMMARY_WIDTH * useTextScale()
  // The pressable lies beside the content and cannot style the row around it, so its press is
  // noted here and dims the whole card.
  const [pressed, setPressed] = useState(false)
  const [joining, whileJoining] = useBusy()
  const { id, title, host } = activity
  const joinLabel = rowJoinLabel(activity, now)
  // Used twice: as the hint of the pressable and as the visible second line. The visible words are
  // aria-hidden, so a screen reader does not read them a second time.
  const facts = dotted(askedLabel(activity, now), rowLabel(activity, now), goingOf(activity))
  return (
    <View style={[styles.row, pressed && PRESSED]}>
      {/* Lies under the whole row, so that the other buttons stay buttons of their own. */}
      <Pressable
        label={title}
        accessibilityHint={facts}
        onPress={() => openActivity(activity)}
        onPressIn={() => setPressed(true)}
        onPressOut={() => setPressed(false)}
        style={StyleSheet.absoluteFill}
      />
      <View style={[styles.summary, { minWidth }]}>
        <Avatar {...host} size={36} tone="ink" />
        <View aria-hidden style={styles.words}>
          <Text numberOfLines={1} style={styles.title}>
            {title}
          </Text>
          <Text numberOfLines={1} style={styles.meta}>
            {facts}
          </Text>
        </View>
      </View>
      {trailing}
      {joinLabel && (
        <SecondaryAction
          testID={`map-join-${id}`}
          size="sm"
          label={joinLabel}
          accessibilityHint={title}
          disabled={joining}
          onPress={() => whileJoining(() => onJoin(activity))}
        />
      )}
    </View>
  )
}

/**
 * The summary is drawn above the pressable that fills the row. Without pointerEvents 'none' it
 * would take the touches, and pressing the face or the words would open nothing.
 */
const useStyles = themedStyles(theme => ({
  row: {
    ...raisedCard(theme),
    ...WORDS_AND_BUTTON,
    gap: 10,
    marginBottom: 8,
    paddingVertical: 10,
    paddingHorizontal: 12,
    borderRadius: 20,
  },
  summary: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 10, pointerEvents: 'none' },
  words: { flex: 1 },
  title: { ...TEXT.strong(theme), lineHeight: 19 },
  meta: TEXT.hint(theme),
}))
