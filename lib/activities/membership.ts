/** Confirming and giving up a seat: from a page, a list, the inbox or a notification's button. */
import { api, path, unlessGone } from '../client/api'
import { noteNews } from '../client/changes'
import { makeSure } from '../client/whatBecameOf'
import type { NotificationAction } from '../records'
import { getActivity } from './api'
import { markFeedStale } from './feed/stale'
import { joinStatusOf } from './rules'

/** Gives nothing, whatever the service answers: a page would take it for the activity. */
export const changeMembership = (id: string, action: 'leave' | 'confirm'): Promise<void> =>
  makeSure(api.post(path`/activities/${id}/${action}`, undefined, { repeatable: true }), async () => {
    // One for the invited is closed to whoever has left it.
    const activity = await unlessGone(getActivity(id))
    if (action === 'confirm') return activity?.myMembershipStatus === 'confirmed'
    return !activity || !joinStatusOf(activity)
  })

/** Answers a notification about a meeting; the service changes the seat by it. */
export async function answerNotification(id: string, action: NotificationAction, activityId: string): Promise<void> {
  // Of the others the host would be told twice.
  const repeatable = action !== 'on_way' && action !== 'soon'
  const answering = api.post(path`/notifications/${id}/action`, { action }, { repeatable })
  // The call's own path doesn't name the meeting.
  await answering.finally(() => (activityId ? noteNews({ activityId }) : markFeedStale()))
}
