/** Confirming and giving up a seat: from a page, a list, the inbox or a notification's button. */
import { api, isGoneOrClosed, path } from '../client/api'
import { beginWrite } from '../client/changes'
import { makeSure, sendSurely } from '../client/whatBecameOf'
import type { NotificationAction } from '../records'
import { getActivity } from './api'
import { markFeedStale } from './feed/stale'
import { joinStatusOf } from './rules'

/** A meeting for the invited only closes behind whoever leaves it. */
const hasLeft = (id: string): Promise<boolean> =>
  getActivity(id).then(activity => !joinStatusOf(activity), isGoneOrClosed)

const hasConfirmed = async (id: string): Promise<boolean> => (await getActivity(id)).myMembershipStatus === 'confirmed'

export async function changeMembership(id: string, action: 'leave' | 'confirm'): Promise<void> {
  const isDone = action === 'leave' ? hasLeft : hasConfirmed
  await makeSure(api.post(path`/activities/${id}/${action}`), () => isDone(id))
}

/** Answers a notification about a meeting; the service changes the seat by it. */
export async function answerNotification(id: string, action: NotificationAction, activityId: string): Promise<void> {
  // The call's own path doesn't name the meeting, whose page may be open.
  const tellPage = beginWrite({ method: 'POST', path: path`/activities/${activityId}` })
  const send = () => api.post(path`/notifications/${id}/action`, { action })
  // Of these the host would be told twice.
  const answering = (action === 'on_way' || action === 'soon' ? send() : sendSurely(send)).finally(tellPage)
  await (action === 'going' || action === 'cant_go' ? answering.finally(markFeedStale) : answering)
}
