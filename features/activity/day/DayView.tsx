import { Screen } from '@/ui/screen/Screen'

import { nounsOf } from '../activityRules'
import { PageTopBar } from '../page/PageTopBar'
import type { ActivityPage } from '../page/usePage'
import { MeetingEve } from './MeetingEve'
import { MeetingNow } from './MeetingNow'

/** A guest's page from the eve to the end of the meeting. */
export function DayView({ page }: { page: ActivityPage }) {
  const { activity, view, membership } = page
  return (
    <Screen header={<PageTopBar page={page} moreLabel={`Действия ${nounsOf(activity.type).withIt}`} />}>
      {page.banner}
      {page.phase === 'eve' ? (
        <MeetingEve
          activity={activity}
          confirmed={view.confirmed}
          busy={membership.busy}
          onConfirm={membership.confirm}
          onLeave={membership.leave}
        />
      ) : (
        <MeetingNow activity={activity} onChanged={page.reload} />
      )}
    </Screen>
  )
}
