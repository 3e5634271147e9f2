import { nounsOf } from '@/lib/activities/rules'
import { useShieldAfterMove } from '@/lib/device/taps/useShieldAfterMove'
import { Screen } from '@/ui/screen/Screen'

import { PageTopBar } from '../frame/PageTopBar'
import type { ActivityPage } from '../frame/usePage'
import { PrivatePlaceCard, SecretCard } from '../general/AccessCards'
import { TripPlan } from '../trip/TripPlan'
import { MeetingEve } from './MeetingEve'
import { MeetingNow } from './MeetingNow'

/** A guest's page from the eve to the end of the meeting. */
export function DayView({ page }: { page: ActivityPage }) {
  const { activity, view, now, membership } = page
  // As the meeting begins, «Приду» becomes «Я на месте».
  const shield = useShieldAfterMove(page.phase)
  // On this very day a guest stands at the door, or at the gate with the ticket.
  const arrival = (
    <>
      <SecretCard activity={activity} />
      <PrivatePlaceCard activity={activity} />
      {activity.type === 'trip' && <TripPlan page={page} />}
    </>
  )
  return (
    <Screen header={<PageTopBar page={page} moreLabel={`Действия ${nounsOf(activity.type).withIt}`} />} style={shield}>
      {page.banner}
      {page.phase === 'eve' ? (
        <MeetingEve
          activity={activity}
          now={now}
          confirmed={view.confirmed}
          busy={membership.busy}
          onConfirm={membership.confirm}
          onLeave={membership.leave}
        >
          {arrival}
        </MeetingEve>
      ) : (
        <MeetingNow activity={activity} now={now}>
          {arrival}
        </MeetingNow>
      )}
    </Screen>
  )
}
