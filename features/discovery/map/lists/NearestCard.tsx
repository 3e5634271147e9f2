/*
 * Draws one meeting as a large card with its title, the time left, who is going and up to two
 * buttons. The title and the second button both open the meeting, while the first button hands it
 * to onJoin. Times and labels are computed from the now that is passed in, and the distance from
 * me. Which meeting comes here is the caller's choice: the card itself compares nothing.
 */
import { View } from 'react-native'

import { goingOf } from '@/lib/activities/feed/firstMeeting'
import { openActivity } from '@/lib/activities/openActivity'
import { distanceLabel } from '@/lib/activities/texts'
import { useBusy } from '@/lib/async/useBusy'
import type { Activity, Coordinates } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { SecondaryAction } from '@/ui/buttons/SecondaryAction'
import { MeetingStatePill } from '@/ui/pills/MeetingStatePill'
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { DIMMED, TEXT, themedStyles } from '@/ui/theme'

import { askedLabel, rowJoinLabel } from '../../cards/cardTexts'
import { farLabel, untilLabel } from '../meetings/timeLabels'

interface Props {
  activity: Activity
  /**
   * One clock for the whole card, so that the join label and the time pill cannot disagree about
   * whether the meeting has begun.
   */
  now: number
  /** The distance counts from there: the list was loaded around another point, or long ago. */
  me: Coordinates | null
  onJoin: (activity: Activity) => Promise<void>
}

/** The meeting that starts soonest, at the head of the sheet. */
export function NearestCard({ activity, now, me, onJoin }: Props) {
  const styles = useStyles()
  const { title, startsAt, endsAt } = activity
  // The promise of onJoin runs through whileJoining, and joining disables the button in the
  // meantime, so that a second tap does not send a second request.
  const [joining, whileJoining] = useBusy()
  // Without a label there is no join button, and the details button, which grows, has the line to
  // itself.
  const joinLabel = rowJoinLabel(activity, now)
  // Without a position this is null and the head shows the caption alone.
  const distance = me && distanceLabel(activity, me)
  // Shared by the title and the details button, so that both lead to the same place.
  const open = () => openActivity(activity)
  return (
    <View testID="map-nearest" style={styles.card}>
      <View style={styles.head}>
        <Text style={styles.detail}>Ближайшая по времени</Text>
        {!!distance && <Text style={styles.detail}>{distance}</Text>}
      </View>
      <Pressable label={title} onPress={open} style={({ pressed }) => pressed && DIMMED}>
        <Text balanced numberOfLines={2} style={styles.title}>
          {title}
        </Text>
      </Pressable>
      <View style={styles.row}>
        <MeetingStatePill phase="eve" label={untilLabel(startsAt, endsAt, now) ?? farLabel(startsAt, now)} />
        <Text numberOfLines={1} style={styles.detail}>
          {dotted(askedLabel(activity, now), goingOf(activity) ?? 'пока никого')}
        </Text>
      </View>
      <View style={[styles.row, styles.buttons]}>
        {joinLabel && (
          <PrimaryAction
            testID="map-nearest-join"
            label={joinLabel}
            accessibilityHint={title}
            disabled={joining}
            onPress={() => whileJoining(() => onJoin(activity))}
            grow
          />
        )}
        <SecondaryAction testID="map-nearest-more" label="Подробнее" onPress={open} grow />
      </View>
    </View>
  )
}

/**
 * Caption, distance and the line about people share the detail style; flexShrink lets a long text
 * give way instead of pushing its neighbour out of the row.
 */
const useStyles = themedStyles(theme => ({
  card: { gap: 8, paddingBottom: 18 },
  head: { flexDirection: 'row', justifyContent: 'space-between', gap: 12 },
  detail: { ...TEXT.detail(theme), flexShrink: 1 },
  title: { ...TEXT.headline(theme), lineHeight: 32 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  buttons: { alignItems: 'stretch', marginTop: 4 },
}))
