/** Confirming and giving up a seat: from a page, a list, the inbox or a notification's button. */
import { api, path, unlessGone } from '../client/api'
import { noteNews } from '../client/changes'
import { makeSure } from '../client/whatBecameOf'
import type { NotificationAction } from '../records'
import { getActivity } from './api'
import { markFeedStale } from './feed/stale'
import { joinStatusOf } from './rules'

/** Tells by the meeting itself what became of an answer about the seat. */
async function hasGotThrough(id: string, action: 'leave' | 'confirm'): Promise<boolean> {
  // One for the invited is closed to whoever has left it.
  const activity = await unlessGone(getActivity(id))
  if (action === 'confirm') return activity?.myMembershipStatus === 'confirmed'
  return !activity || !joinStatusOf(activity)
}

/** Gives nothing, whatever the service answers: a page would take it for the activity. */
export const changeMembership = (id: string, action: 'leave' | 'confirm'): Promise<void> =>
  makeSure(api.post(path`/activities/${id}/${action}`, undefined, { repeatable: true }), () =>
    hasGotThrough(id, action),
  )

/** Answers a notification about a meeting; the service changes the seat by it. */
export async function answerNotification(id: string, action: NotificationAction, activityId: string): Promise<void> {
  // Of the others the host would be told twice.
  const repeatable = action !== 'on_way' && action !== 'soon'
  const answering = makeSure(api.post(path`/notifications/${id}/action`, { action }, { repeatable }), async () => {
    if (!activityId || (action !== 'going' && action !== 'cant_go')) return false
    return hasGotThrough(activityId, action === 'going' ? 'confirm' : 'leave')
  })
  // The call's own path doesn't name the meeting.
  await answering.finally(() => (activityId ? noteNews({ activityId }) : markFeedStale()))
}
