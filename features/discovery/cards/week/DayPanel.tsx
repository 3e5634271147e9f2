import { useState } from 'react'
import { View } from 'react-native'

import type { DayGroup } from '@/lib/activities/feed/weekPlan'
import type { Activity } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { formatClock } from '@/lib/text/format'
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { SHAPE, themedStyles } from '@/ui/theme'

import { useIsShownBeside } from '../shownBeside'
import { DayRow } from './DayRow'
import { useWeekStyles } from './styles'

interface Props {
  day: DayGroup
  now: number
  /** The meeting whose join button stands out. */
  primaryId?: string | null
  hideDistance: boolean
  onOpen: (activity: Activity) => void
  onJoin: (activity: Activity) => void
}

/** The meetings nearby of one day: the first to join at once, the second as a line, the rest on demand. */
export function DayPanel({ day, now, primaryId, hideDistance, onOpen, onJoin }: Props) {
  const week = useWeekStyles()
  const styles = useStyles()
  const [expanded, setExpanded] = useState(false)
  const [first, second, ...rest] = day.items
  return (
    <View testID={`week-day-${day.key}`} style={week.panel}>
      <View style={week.line}>
        <Text style={week.strong}>
          {day.label} · {day.hasMine ? 'ещё рядом' : 'свободно'}
        </Text>
        <Text style={week.quiet}>{day.items.length} рядом</Text>
      </View>
      {first && (
        <DayRow
          // After joining, another meeting moves up: its button starts afresh.
          key={first.id}
          activity={first}
          day={day.label}
          now={now}
          primary={first.id === primaryId}
          hideDistance={hideDistance}
          onOpen={() => onOpen(first)}
          onJoin={() => onJoin(first)}
        />
      )}
      {second && (
        <View style={styles.line}>
          <MeetingLine activity={second} day={day.label} onOpen={onOpen} />
          {rest.length > 0 && (
            <Pressable
              label={expanded ? 'Свернуть' : 'Показать остальные встречи дня'}
              aria-expanded={expanded}
              hitSlop={{ top: 12, bottom: 12, left: 8, right: 8 }}
              onPress={() => setExpanded(!expanded)}
              style={({ pressed }) => pressed && week.pressed}
            >
              <Text style={week.quiet}>{expanded ? 'свернуть ‹' : `ещё ${rest.length} ›`}</Text>
            </Pressable>
          )}
        </View>
      )}
      {expanded &&
        rest.map(activity => (
          <View key={activity.id} style={styles.line}>
            <MeetingLine activity={activity} day={day.label} onOpen={onOpen} />
          </View>
        ))}
    </View>
  )
}

function MeetingLine({ activity, day, onOpen }: Pick<Props, 'onOpen'> & { activity: Activity; day: string }) {
  const week = useWeekStyles()
  const styles = useStyles()
  const { id, title, startsAt } = activity
  const isShown = useIsShownBeside(id)
  return (
    <Pressable
      label={title}
      accessibilityHint={dotted(day, formatClock(startsAt))}
      aria-selected={isShown}
      onPress={() => onOpen(activity)}
      style={({ pressed }) => [styles.meeting, isShown && week.shown, pressed && week.pressed]}
    >
      <Text balanced numberOfLines={2} style={week.strong}>
        {dotted(title, formatClock(startsAt))}
      </Text>
    </Pressable>
  )
}

const useStyles = themedStyles(theme => ({
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingTop: 12,
    borderTopWidth: SHAPE.borderWidth / 2,
    borderTopColor: theme.line,
  },
  meeting: { flex: 1 },
}))
