import { View } from 'react-native'

import { goingOf } from '@/lib/activities/feed/firstMeeting'
import { meetingPhase, meetingPillLabel, mineLine } from '@/lib/activities/phases'
import { goingCount } from '@/lib/activities/seats'
import type { Activity } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { dayTime, firstNameOf, type TimeInput } from '@/lib/text/format'
import { PressableCard } from '@/ui/cards/PressableCard'
import { FaceStack } from '@/ui/faces/FaceStack'
import { MeetingStatePill } from '@/ui/pills/MeetingStatePill'
import { Text } from '@/ui/Text'
import { Fonts, themedStyles, Type } from '@/ui/theme'

import { useIsShownBeside } from '../shownBeside'
import { useWeekStyles } from './styles'

interface Props {
  activity: Activity
  /** Decides whether the meeting is ahead, on or over. */
  now: TimeInput
  onPress: () => void
}

/** One of the meetings that the user goes to or hosts. */
export function MyMeetingCard({ activity, now, onPress }: Props) {
  const week = useWeekStyles()
  const styles = useStyles()
  const { id, title, startsAt, endsAt, place, people, myRole, host } = activity
  const isShown = useIsShownBeside(id)
  const phase = meetingPhase(startsAt, endsAt, now)
  const isHost = myRole === 'owner'
  const hostName = isHost ? '' : firstNameOf(host.name)
  const where = dotted(place, hostName && `хозяин ${hostName}`)
  const going = goingCount(activity) > 0 && goingOf(activity)
  return (
    <PressableCard
      testID={`week-mine-${id}`}
      label={`${title}, ${dayTime(startsAt, now)}`}
      accessibilityHint={dotted(
        isHost ? 'Вы ведёте' : 'Вы идёте',
        meetingPillLabel(phase, startsAt, now),
        where,
        going,
      )}
      aria-selected={isShown}
      onPress={onPress}
      style={[week.card, isShown && styles.shown]}
    >
      <View style={week.line}>
        <Text style={week.strong}>{mineLine(phase, startsAt, isHost, now)}</Text>
        <MeetingStatePill phase={phase} startsAt={startsAt} now={now} />
      </View>
      <Text balanced numberOfLines={2} style={styles.title}>
        {title}
      </Text>
      <Text numberOfLines={2} style={week.quiet}>
        {where}
      </Text>
      <View style={week.line}>
        <FaceStack people={people} />
        {going && <Text style={week.quiet}>{going}</Text>}
      </View>
    </PressableCard>
  )
}

const useStyles = themedStyles(theme => ({
  shown: { backgroundColor: theme.panel },
  title: { fontFamily: Fonts.bold, fontSize: Type.card, lineHeight: 25, color: theme.ink },
}))
