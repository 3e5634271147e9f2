import type { Href } from 'expo-router'

import { confirmOnEve, joinActivity, tellJoinFailure } from '@/lib/activities/joining'
import { noteRead, showAtOnce } from '@/lib/activities/known'
import { changeMembership } from '@/lib/activities/membership'
import { isJoined, opensByLink, type Seats, withStatus } from '@/lib/activities/rules'
import { goingCount, isFull } from '@/lib/activities/seats'
import { standingOf } from '@/lib/activities/standing'
import { leaveQuestion } from '@/lib/activities/texts'
import { changeAtOnce } from '@/lib/async/changeAtOnce'
import { path } from '@/lib/client/api'
import { asOneChange } from '@/lib/client/changes'
import { notifyFailure } from '@/lib/client/problems'
import { askUser } from '@/lib/device/dialogs/askUser'
import { hapticSelection } from '@/lib/device/haptics'
import type { Activity } from '@/lib/records'
import { datedWhen } from '@/lib/text/format'
import { notify } from '@/ui/toast/toast'

/** What the card shows of the viewer's seat, or its whole record once that was read. */
type Membership = Seats | Activity

const isRead = (membership: Membership): membership is Activity => 'id' in membership

async function leave({ id }: Activity, confirmed: Membership): Promise<Membership> {
  await changeMembership(id, 'leave')
  return withStatus(confirmed, 'left')
}

async function join(activity: Activity, confirmed: Membership): Promise<Membership | undefined> {
  const status = await joinActivity(activity.id)
  return (await confirmOnEve(activity, status)) ?? (status ? withStatus(confirmed, status) : undefined)
}

/** Takes the viewer into a meeting of the feed or out of it: on the screen at once, and back when that fails. */
export async function toggleJoin(activity: Activity, navigate: (route: Href) => void): Promise<void> {
  hapticSelection()
  const { id, joined, myMembershipStatus, waitlistCount, requiresApproval } = activity
  const leaves = isJoined(activity)
  // One press leaves, unless the next can't take the seat back.
  const isFinal = waitlistCount || !opensByLink(activity) || requiresApproval
  const question = leaves && isFinal ? leaveQuestion(activity) : null
  if (question && !(await askUser({ ...question, danger: true }))) return

  const from: Membership = { joined, myMembershipStatus, waitlistCount, goingCount: goingCount(activity) }
  // Whoever finds no free seat may end in the queue.
  const isUnsure = !leaves && isFull(activity)
  const asks = standingOf(activity) === 'approval'

  try {
    await changeAtOnce({
      record: `membership:${id}`,
      from,
      to: isUnsure ? from : withStatus(from, leaves ? 'left' : asks ? 'pending' : 'joined'),
      show: membership => (isRead(membership) ? noteRead(id, membership) : showAtOnce({ ...activity, ...membership })),
      send: confirmed =>
        asOneChange(path`/activities/${id}/membership`, () => (leaves ? leave : join)(activity, confirmed)),
    })
  } catch (error) {
    if (leaves) notifyFailure('Не удалось отменить участие')
    else tellJoinFailure(error, navigate)
  }
}

/** In the week the meeting moves up among the user's own, out of sight, and another one stands in its place. */
export function joinFromWeek(activity: Activity, navigate: (route: Href) => void): Promise<void> {
  const { title, startsAt } = activity
  // A request or a place in the queue is told by the row, which stays.
  const getsSeat = ['open', 'invited'].includes(standingOf(activity))
  if (getsSeat) notify(`Вы идёте: ${title}, ${datedWhen(startsAt)}`)
  return toggleJoin(activity, navigate)
}
