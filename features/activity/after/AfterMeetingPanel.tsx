import { WAITLIST_OVERFLOW_MIN } from '@/lib/activities/after/recaps'
import type { ActivityView } from '@/lib/activities/rules'
import type { Activity } from '@/lib/records'

import { RecapCard } from './RecapCard'
import { SecondTableCard } from './SecondTableCard'

/** What may come of an activity: a second table while its queue is long, the recap once it is over. */
export function AfterMeetingPanel({ activity, view }: { activity: Activity; view: ActivityView }) {
  const { id, type, waitlistCount = 0, waitlistPosition } = activity
  const { isHost, joined, finished, cancelled } = view
  const isTrip = type === 'trip'
  if (cancelled) return null
  if (finished) {
    return (
      <RecapCard
        activityId={id}
        isOwner={isHost}
        canSeeRecap={view.canEdit}
        canRepeat={view.canInvite}
        member={joined || isHost}
        isTrip={isTrip}
      />
    )
  }
  const mayGather = (isHost || waitlistPosition === 1) && !isTrip && waitlistCount >= WAITLIST_OVERFLOW_MIN
  return mayGather && <SecondTableCard activity={activity} isOwner={isHost} />
}
