/** Taking, confirming and giving up a seat: from a page, a list, the inbox or a notification's button. */
import { api, path } from '../client/api'
import type { JoinStatus, NotificationAction } from '../records'

export type MembershipAction = 'join' | 'leave' | 'confirm'

/** The answer to a join; old services give none. */
export type JoinAnswer = { membership?: { status?: JoinStatus } } | undefined

/** Only a join has an answer. `guestRef` names the invitation that brought the viewer here. */
export const changeMembership = (id: string, action: MembershipAction, guestRef?: string): Promise<JoinAnswer> =>
  api.post(path`/activities/${id}/${action}`, action === 'join' && guestRef ? { guestRef } : undefined)

/** Answers a reminder of the inbox; the service changes the seat by it. */
export const answerNotification = (id: string, action: NotificationAction): Promise<void> =>
  api.post(path`/notifications/${id}/action`, { action })
