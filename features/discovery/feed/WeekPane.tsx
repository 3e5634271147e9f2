import type { WeekPlan as Plan } from '@/lib/activities/feed/weekPlan'
import { useShieldAfterMove } from '@/lib/device/taps/useShieldAfterMove'
import type { Activity } from '@/lib/records'
import { ScrollBody } from '@/ui/screen/ScrollBody'
import { themedStyles } from '@/ui/theme'

import { AllNearby } from '../cards/week/AllNearby'
import { EmptyWeek } from './empty/EmptyWeek'
import { LoadFailure } from './empty/LoadFailure'
import { FeedDebriefCard } from './FeedDebriefCard'
import { FeedNotices } from './FeedNotices'
import type { DebriefGate } from './useDebriefGate'
import type { FeedView } from './useFeed'
import { WeekPlan } from './WeekPlan'

interface Props {
  feed: FeedView
  plan: Plan
  debriefs: DebriefGate
  now: number
  onOpen: (activity: Activity) => void
  onJoin: (activity: Activity) => void
  onShowAll: () => void
}

/** The user's week, or what stands in its place. */
export function WeekPane({ feed, plan, debriefs, now, onOpen, onJoin, onShowAll }: Props) {
  const styles = useStyles()
  const { activities, failed, pull } = feed
  const hideDistance = feed.geoNotice !== null
  const cards = [...plan.mine, ...plan.days.flatMap(({ items }) => items)]
  // The notice that the week is out of date moves them, too.
  const shield = useShieldAfterMove(String([feed.stale, ...cards.map(({ id }) => id)]))

  const renderContent = () => {
    if (failed) return <LoadFailure onRetry={pull.onRefresh} />
    if (activities.length === 0) {
      return (
        <>
          <FeedDebriefCard {...debriefs} />
          <EmptyWeek now={now} hideDistance={hideDistance} />
        </>
      )
    }
    return (
      <>
        <FeedNotices {...feed} />
        <FeedDebriefCard {...debriefs} />
        <WeekPlan
          plan={plan}
          now={now}
          hideDistance={hideDistance}
          joinBlocked={debriefs.joinBlocked}
          onOpen={onOpen}
          onJoin={onJoin}
        />
        <AllNearby count={feed.isWhole ? activities.length : undefined} onPress={onShowAll} />
      </>
    )
  }

  return (
    <ScrollBody {...pull} style={[styles.content, shield]}>
      {renderContent()}
    </ScrollBody>
  )
}

const useStyles = themedStyles(() => ({
  content: { gap: 14, paddingBottom: 130 },
}))
