import { isJoined } from '@/features/activity/activityRules'
import {
  confirmAfterJoin,
  confirmOnJoin,
  type JoinAnswer,
  joinFollowUp,
  tellJoinFailure,
  tellOfQueue,
} from '@/features/activity/joining'
import { api, path } from '@/lib/client/api'
import { meetingPhase } from '@/lib/activities/phases'
import type { Activity, JoinStatus } from '@/lib/records'
import { goingCount } from '@/lib/activities/weekPlan'
import { hapticSelection } from '@/ui/haptics'
import { notify } from '@/ui/toast'

type Membership = Pick<Activity, 'joined' | 'myMembershipStatus' | 'goingCount'>

interface Surroundings {
  /** Changes the meeting wherever the feed lists it. */
  edit: (activityId: string, membership: Membership) => void
  navigate: (route: string) => void
}

/** The last press on each meeting: what an earlier one comes to no longer matters. */
const presses = new Map<string, symbol>()

const isFull = (activity: Activity): boolean => !!activity.capacity && goingCount(activity) >= activity.capacity

/** Takes the viewer into a meeting of the feed or out of it: on the screen at once, and back when that fails. */
export async function toggleJoin(activity: Activity, { edit, navigate }: Surroundings): Promise<void> {
  hapticSelection()
  const { id, joined, myMembershipStatus } = activity
  const leaves = isJoined(activity)
  const going = goingCount(activity)
  const press = Symbol(id)
  presses.set(id, press)
  const change = (membership: Membership) => {
    if (presses.get(id) === press) edit(id, membership)
  }
  const enter = (status: JoinStatus) =>
    change({
      joined: status === 'joined',
      myMembershipStatus: status,
      goingCount: status === 'joined' ? going + 1 : going,
    })

  if (leaves) change({ joined: false, myMembershipStatus: 'left', goingCount: Math.max(0, going - 1) })
  // Whoever finds no free seat may end in the queue.
  else if (!isFull(activity)) enter('joined')

  try {
    const answer = await api.post<JoinAnswer>(leaves ? path`/activities/${id}/leave` : path`/activities/${id}/join`)
    if (leaves) return
    const status = joinFollowUp(answer)
    if (status) enter(status)
    if (status === 'waitlisted') tellOfQueue()
    if (confirmOnJoin(meetingPhase(activity.startsAt, activity.endsAt), status)) await confirmAfterJoin(id)
  } catch (error) {
    change({ joined, myMembershipStatus, goingCount: activity.goingCount })
    if (leaves) notify('Не удалось отменить участие', 'Попробуйте ещё раз.')
    else tellJoinFailure(error, navigate)
  }
}
