/** Confirming and giving up a seat: from a page, a list, the inbox or a notification's button. */
import { api, path } from '../client/api'
import type { NotificationAction } from '../records'
import { markFeedStale } from './feed/stale'

export const changeMembership = (id: string, action: 'leave' | 'confirm'): Promise<void> =>
  api.post(path`/activities/${id}/${action}`)

/** Answers a reminder of the inbox; the service changes the seat by it. */
export async function answerNotification(id: string, action: NotificationAction): Promise<void> {
  const answering = api.post(path`/notifications/${id}/action`, { action })
  await (action === 'going' || action === 'cant_go' ? answering.finally(markFeedStale) : answering)
}
