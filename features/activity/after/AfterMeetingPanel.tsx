import { WAITLIST_OVERFLOW_MIN } from '@/lib/activities/after/recaps'
import type { MeetingPhase } from '@/lib/activities/phases'
import type { ActivityView } from '@/lib/activities/rules'
import type { Activity } from '@/lib/records'

import { RecapCard } from './RecapCard'
import { SecondTableCard } from './SecondTableCard'

interface Props {
  activity: Activity
  view: ActivityView
  phase: MeetingPhase
}

/** What may come of an activity: a second table while its queue is long, the recap once it is over. */
export function AfterMeetingPanel({ activity, view, phase }: Props) {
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
  // The second one begins at the same time, which must not have passed.
  const isAhead = phase === 'week' || phase === 'eve'
  const mayGather = isAhead && (isHost || waitlistPosition === 1) && !isTrip && waitlistCount >= WAITLIST_OVERFLOW_MIN
  return mayGather && <SecondTableCard activity={activity} isOwner={isHost} />
}
