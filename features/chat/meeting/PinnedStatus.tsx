/*
 * Draws the strip that tells how long remains until the meeting or how long it has been running,
 * and below it a dashed card for the host alone. The words come from statusLines and waitingLine;
 * this component chooses which blocks appear. The current time and whether a reminder has gone out
 * are the caller's to keep, so the strip moves on only when it is rendered again with new props.
 */
import { View } from 'react-native'

import type { MeetingPhase } from '@/lib/activities/phases'
import type { Activity, ActivityMember } from '@/lib/records'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { Text } from '@/ui/Text'
import { outlinedCard, SHAPE, TEXT, themedStyles } from '@/ui/theme'

import { statusLines, waitingLine } from './phaseWords'

interface Props {
  now: number
  phase: MeetingPhase
  activity: Activity
  members: ActivityMember[]
  isHost: boolean
  /**
   * Turns the button's label to "Напомнили" and disables it, so a second press sends nothing.
   */
  reminded: boolean
  onRemind: () => void
}

/** Where the meeting stands, and on the eve the host's reminder. */
export function PinnedStatus({ now, phase, activity, members, isHost, reminded, onRemind }: Props) {
  const styles = useStyles()
  // Stands below useStyles because hooks must run in the same order on every render, also when the
  // phase turns to after.
  if (phase === 'after') return null

  const { head, detail } = statusLines(phase, activity, members, now)
  // False for a guest or in another phase, null when no guest is left to answer, otherwise the
  // line to show. The reminder card appears only in the last case.
  const waiting = isHost && phase === 'eve' && waitingLine(members, activity.host.id)
  return (
    <View style={styles.slot}>
      <View style={styles.status}>
        <Text style={styles.head}>{head}</Text>
        {!!detail && (
          <Text numberOfLines={2} style={styles.detail}>
            {detail}
          </Text>
        )}
      </View>
      {!!waiting && (
        <View style={styles.reminder}>
          <View style={styles.words}>
            <Text style={styles.caption}>только вам, как хозяину</Text>
            <Text numberOfLines={2} style={styles.head}>
              {waiting}
            </Text>
          </View>
          <SecondaryAction
            size="sm"
            label={reminded ? 'Напомнили' : 'Напомнить'}
            disabled={reminded}
            onPress={onRemind}
          />
        </View>
      )}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  slot: {
    gap: 8,
    paddingVertical: 10,
    paddingHorizontal: 16,
    borderBottomWidth: SHAPE.borderWidth,
    borderBottomColor: theme.line,
  },
  status: { paddingVertical: 9, paddingHorizontal: 14, borderRadius: SHAPE.radiusCard, backgroundColor: theme.panel },
  head: TEXT.strong(theme),
  detail: TEXT.hint(theme),
  reminder: {
    ...outlinedCard(theme),
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: 12,
    paddingVertical: 9,
    paddingHorizontal: 12,
    borderStyle: 'dashed',
  },
  // In large type the button goes beneath: beside it there would be one name.
  words: { flex: 1, minWidth: 120 },
  caption: TEXT.caption(theme),
}))
