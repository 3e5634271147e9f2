/** A meeting on the map, or a cluster of them. */
import { View } from 'react-native'

import { goingOf } from '@/lib/activities/feed/firstMeeting'
import { openActivity } from '@/lib/activities/openActivity'
import { meetingPhase } from '@/lib/activities/phases'
import { categoryOf } from '@/lib/activities/rules'
import { goingCount } from '@/lib/activities/seats'
import type { Activity, MapMarker } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { formatClock } from '@/lib/text/format'
import { faceLetters } from '@/ui/faces/faceLetters'
import { Marker } from '@/ui/map/layers'
import { Text } from '@/ui/Text'
import { filledWithInk, outlinedPill, raisedPill, SHAPE, TEXT, themedStyles } from '@/ui/theme'

import { hasLiveMap } from '../meetings/meetingRules'
import { rowLabel } from '../meetings/timeLabels'
import type { ActivityPin } from './pinLayout'

/**
 * From ActivityPin come the first of the merged markers and the sum of their counts, so marker
 * speaks for the whole pin only when count is 1.
 */
interface Props extends ActivityPin {
  /** The whole record, if the nearby list has it. */
  activity?: Activity
  /**
   * True while the pin's look may still be changing; it is handed on to Marker in each of the
   * forms.
   */
  redraws: boolean
  onZoom: (cluster: MapMarker) => void
}

/**
 * The circles have fixed sizes, so their text must neither wrap nor follow the system's font scale
 * beyond 1.2.
 */
const ONE_LINE = { numberOfLines: 1, maxFontSizeMultiplier: 1.2 }

/**
 * Chooses among three looks. A count above 1 gives a cluster, even for a single marker that
 * brought a count of 4 by itself, and a press passes that marker to onZoom. Otherwise a known
 * record gives a face and a missing one the start time, and a press opens the meeting.
 */
export function MeetingMarker({ marker, count, activity, redraws, onZoom }: Props) {
  const styles = useStyles()
  if (count > 1) {
    return (
      <Marker at={marker} label={`${count} встреч рядом, увеличить`} redraws={redraws} onPress={() => onZoom(marker)}>
        <View style={styles.cluster}>
          <Text {...ONE_LINE} style={styles.clusterText}>
            {count}
          </Text>
        </View>
      </Marker>
    )
  }
  // The marker's own flag wins, even when it is false, as ?? falls through just for null and
  // undefined. After that the record decides, and without a record the meeting counts as not live.
  const isLive = marker.liveMap ?? (!!activity && hasLiveMap(activity))
  // A face pin looks the same whether live or not, so there the label is what tells it; a time pin
  // also inverts its colours.
  const label = isLive ? `${marker.title}, участники на карте` : marker.title
  return (
    <Marker
      at={marker}
      label={label}
      accessibilityHint={dotted(rowLabel(marker), activity && goingOf(activity))}
      redraws={redraws}
      onPress={() => openActivity(marker)}
    >
      {activity ? <FacePin activity={activity} /> : <TimePin marker={marker} isLive={isLive} />}
    </Marker>
  )
}

/**
 * Shows the host's initial over a chip with the attendance. With 3 going and a capacity of 8 the
 * chip says 3/8; a capacity of null or 0 leaves the plain 3. While the meeting is on, the filled
 * circle of 36 points becomes a dashed, unfilled one of 44.
 */
function FacePin({ activity }: { activity: Activity }) {
  const styles = useStyles()
  const { host, capacity, startsAt, endsAt } = activity
  const isOn = meetingPhase(startsAt, endsAt) === 'now'
  // A meeting may lack a host, hence the empty object; of the letters that come back, the first is
  // used.
  const [initial] = faceLetters(host ?? {})
  const going = goingCount(activity)
  return (
    <View style={styles.column}>
      <View style={[styles.face, isOn && styles.faceNow]}>
        <Text {...ONE_LINE} style={[styles.letter, isOn && styles.letterNow]}>
          {initial}
        </Text>
      </View>
      <View style={styles.chip}>
        <Text {...ONE_LINE} style={styles.chipText}>
          {dotted(isOn && 'идёт', capacity ? `${going}/${capacity}` : `${going}`)}
        </Text>
      </View>
    </View>
  )
}

function TimePin({ marker, isLive }: { marker: MapMarker; isLive: boolean }) {
  const styles = useStyles()
  return (
    <View style={[styles.pill, isLive && styles.pillLive]}>
      <Text {...ONE_LINE} style={[styles.pillText, isLive && styles.pillTextLive]}>
        {categoryOf(marker.type).emoji} {formatClock(marker.startsAt)}
      </Text>
    </View>
  )
}

/**
 * Without as const the values would widen to string, which the style types of React Native don't
 * accept.
 */
const CENTERED = { alignItems: 'center', justifyContent: 'center' } as const

// A black pin has no shadow, which would look like a part of it. The margin keeps that of the others inside the image
// that Android makes of a pin.
const useStyles = themedStyles(theme => ({
  cluster: {
    ...outlinedPill(theme),
    ...CENTERED,
    minWidth: 44,
    height: 44,
    paddingHorizontal: 8,
    backgroundColor: theme.ink,
  },
  clusterText: { ...TEXT.strong(theme), color: theme.bg },
  column: { alignItems: 'center', gap: 3, padding: 4 },
  face: { ...outlinedPill(theme), ...CENTERED, width: 36, height: 36, backgroundColor: theme.ink },
  faceNow: { width: 44, height: 44, borderStyle: 'dashed', backgroundColor: theme.bg },
  letter: { ...TEXT.sectionTitle(theme), color: theme.bg },
  letterNow: { color: theme.ink },
  chip: { ...outlinedPill(theme), paddingVertical: 1, paddingHorizontal: 8, backgroundColor: theme.bg },
  chipText: TEXT.badge(theme),
  pill: { ...raisedPill(theme), margin: SHAPE.shadow.control, paddingVertical: 6, paddingHorizontal: 11 },
  pillLive: filledWithInk(theme),
  pillText: { ...TEXT.smallLabel(theme), lineHeight: 17 },
  pillTextLive: { color: theme.bg },
}))
