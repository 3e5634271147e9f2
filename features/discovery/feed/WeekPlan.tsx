/*
 * Turns a week plan into one flat array of blocks, the user's own meetings first and then a panel
 * for each day, and mounts it in two steps. The first render returns only the head of the array,
 * and a deferred render returns all of it. The main pick is worked out once here and handed to the
 * panels, so that they agree on a single id.
 */
import { useDeferredValue } from 'react'

import { primaryPick, type WeekPlan as Plan } from '@/lib/activities/feed/weekPlan'
import type { Activity } from '@/lib/records'
import { Text } from '@/ui/Text'
import { Fonts, themedStyles, Type } from '@/ui/theme'

import { DayPanel } from '../cards/week/DayPanel'
import { MyMeetingCard } from '../cards/week/MyMeetingCard'

/** They fill the screen; drawn alone, they are there sooner. */
const FIRST_BLOCKS = 4

interface Props {
  plan: Plan
  now: number
  hideDistance: boolean
  joinBlocked: boolean
  onOpen: (activity: Activity) => void
  onJoin: (activity: Activity) => void
}

/** The user's own meetings, then what else there is nearby, day by day. */
export function WeekPlan({ plan, now, hideDistance, joinBlocked, onOpen, onJoin }: Props) {
  const styles = useStyles()
  // False on the first render, true in the deferred one that follows. With 2 own meetings and 5
  // days, the first pass draws both meetings and 2 days, the second all 7 blocks.
  const showsRest = useDeferredValue(true, false)
  const { mine, days } = plan
  const primaryId = joinBlocked ? null : primaryPick(plan)
  if (mine.length + days.length === 0) {
    return <Text style={styles.nothing}>На ближайшую неделю рядом ничего нет — все встречи ниже.</Text>
  }
  const blocks = [
    ...mine.map(activity => (
      <MyMeetingCard key={activity.id} activity={activity} now={now} onPress={() => onOpen(activity)} />
    )),
    ...days.map(day => (
      <DayPanel
        key={day.key}
        day={day}
        now={now}
        primaryId={primaryId}
        hideDistance={hideDistance}
        onOpen={onOpen}
        onJoin={onJoin}
      />
    )),
  ]
  return showsRest ? blocks : blocks.slice(0, FIRST_BLOCKS)
}

const useStyles = themedStyles(theme => ({
  nothing: { fontFamily: Fonts.medium, fontSize: Type.bodyStrong, lineHeight: 21, color: theme.muted },
}))
