/** Tells people what happened: events over their open websockets, entries in their inbox, pushes. */
import type { DataOnlyPush, LiveEvent, NotificationData, NotificationSettings, PushData } from '@/lib/records'

import { withOrigin } from '../core/ownFiles'
import { accountOf, basicsOf, fullName } from '../people/rules'
import type { World } from '../world'

/** Every kind that stands in the inbox, with the switch that silences its pushes. A chat's message comes as a push alone. */
const GROUPS = {
  invitation: 'invites',
  join_request: 'invites',
  join_approved: 'invites',
  join_rejected: 'invites',
  circle_request: 'invites',
  circle_accepted: 'invites',
  member_joined: 'activityUpdates',
  member_left: 'activityUpdates',
  member_on_way: 'activityUpdates',
  waitlist_seat: 'activityUpdates',
  activity_changed: 'activityUpdates',
  activity_cancelled: 'activityUpdates',
  team_changed: 'activityUpdates',
  confirm_request: 'activityUpdates',
  meeting_start: 'activityUpdates',
  host_recap: 'afterMeeting',
  debrief_open: 'afterMeeting',
  promise_made: 'afterMeeting',
  bill_created: 'afterMeeting',
  bill_marked: 'afterMeeting',
  bill_confirmed: 'afterMeeting',
  bill_rejected: 'afterMeeting',
  community_post: 'communities',
  community_comment: 'communities',
  community_request: 'communities',
} satisfies Record<string, keyof NotificationSettings>

export type NotificationType = keyof typeof GROUPS

/** Reminders that a phone can draw itself, with buttons to answer. */
const ANSWER_BUTTONS: Partial<Record<NotificationType, 'meeting-start' | 'meeting-confirm'>> = {
  meeting_start: 'meeting-start',
  confirm_request: 'meeting-confirm',
}

/** Whoever kept their seat at a blocked person's meeting would otherwise come in vain. */
const CHANGES_OF_PLAN: NotificationType[] = ['activity_changed', 'activity_cancelled']

export function sendEvent(world: World, userIds: Iterable<string>, event: LiveEvent): void {
  if (world.socketsSilent) return
  const receivers = new Set(userIds)
  const text = JSON.stringify(event)
  for (const { socket, userId, origin } of world.sockets) {
    if (receivers.has(userId)) socket.send(withOrigin(text, origin))
  }
}

interface News {
  type: NotificationType
  title: string
  body: string
  /** Who caused it. */
  actorId?: string
  data?: NotificationData
  /** Without a push. */
  quiet?: boolean
}

/** One notification: an entry in the inbox, an event and, unless switched off or caused by somebody blocked, a push. */
export function notify(world: World, userId: string, { type, title, body, actorId, data = {}, quiet }: News): void {
  const receiver = accountOf(world, userId)
  if (receiver.deleted || userId === actorId) return
  const notification = {
    id: world.chance.id(),
    type,
    title,
    body,
    read: false,
    createdAt: world.clock.iso(),
    ...(actorId && { actor: basicsOf(world, actorId) }),
    data,
  }
  world.inbox.unshift({ ...notification, userId })
  sendEvent(world, [userId], { type: 'notification.created', payload: { notification } })
  if (quiet || !receiver.notificationSettings[GROUPS[type]]) return
  if (receiver.blocked.has(actorId ?? '') && !CHANGES_OF_PLAN.includes(type)) return

  const push: PushData = { ...data, type, notificationId: notification.id }
  const categoryId = ANSWER_BUTTONS[type]
  const drawnByPhone = [...world.pushTokens.values()].some(
    token => token.userId === userId && token.presentsDataOnly === true,
  )
  const drawn: DataOnlyPush | undefined = categoryId && { ...push, vlPresent: true, title, body, categoryId }
  sendPush(world, userId, title, body, (drawnByPhone && drawn) || push)
}

/** Nobody delivers pushes here: they are printed and kept. */
export function sendPush(
  world: World,
  userId: string,
  title: string,
  body: string,
  data: PushData | DataOnlyPush,
): void {
  world.pushes.push({ userId, title, body, data })
  world.log(`Push for ${fullName(accountOf(world, userId))}: ${[title, body].filter(Boolean).join(' · ')}`)
}
