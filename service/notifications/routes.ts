/** The inbox, the switches for pushes, and the phones that take them. */
import { Type } from '@sinclair/typebox'

import { type Notification, NOTIFICATION_ACTIONS, type NotificationAction } from '@/lib/records'

import { checkIn } from '../activities/checkIns'
import { confirm, leave, refuseClosed } from '../activities/joining'
import type { StoredActivity } from '../activities/records'
import { found } from '../core/refusals'
import type { Routes } from '../core/routing'
import { byId, OneOf } from '../core/validation'
import type { Account } from '../people/records'
import { fullName } from '../people/rules'
import { notify } from './live'
import type { InboxEntry } from './records'

/**
 * Limits the list alone. The unread count below goes over the whole inbox, so it can exceed what
 * the list shows.
 */
const INBOX_SIZE = 100

/**
 * Optional, so that a client may send just the switches it changes.
 */
const Switch = Type.Optional(Type.Boolean())

/**
 * Drops the owner's id, which the service needs for filtering but the client's type doesn't have.
 */
const shown = ({ userId, ...notification }: InboxEntry): Notification => notification

export const notificationRoutes: Routes = (app, world) => {
  // Filtering keeps the order of the world's inbox, newest first, and yields the stored entries
  // themselves. That is why setting read on a result changes the inbox.
  const inboxOf = (userId: string) => world.inbox.filter(entry => entry.userId === userId)

  app.get('/notifications', async ({ viewer }) => ({ items: inboxOf(viewer.id).slice(0, INBOX_SIZE).map(shown) }))

  app.get('/notifications/unread-count', async ({ viewer }) => ({
    count: inboxOf(viewer.id).filter(entry => !entry.read).length,
  }))

  app.post('/notifications/read', async ({ viewer }) => {
    for (const entry of inboxOf(viewer.id)) entry.read = true
  })

  app.delete('/notifications/:id', { schema: byId }, async ({ params, viewer }) => {
    // An entry goes only if both its id and its owner match. Somebody else's id therefore removes
    // nothing, and the answer is the same as for a real deletion.
    world.inbox = world.inbox.filter(({ id, userId }) => id !== params.id || userId !== viewer.id)
  })

  // The Record type makes the compiler ask for a handler as soon as NOTIFICATION_ACTIONS gains a
  // new action.
  const actions: Record<NotificationAction, (activity: StoredActivity, viewer: Account) => void> = {
    here: (activity, { id }) => checkIn(world, activity, id),
    going: (activity, { id }) => confirm(world, activity, id),
    cant_go: (activity, { id }) => leave(world, activity, id),
    on_way: (activity, viewer) => tellHost(activity, viewer, 'уже в пути'),
    soon: (activity, viewer) => tellHost(activity, viewer, 'скоро будет'),
  }

  // The check for a closed meeting stands first, so that a refusal there leaves the host
  // undisturbed. A host who answers about their own meeting causes nothing, because notify returns
  // early when receiver and actor are the same.
  function tellHost(activity: StoredActivity, guest: Account, news: string): void {
    refuseClosed(world, activity)
    notify(world, activity.hostId, {
      type: 'member_on_way',
      title: `${fullName(guest)} ${news}`,
      body: activity.title,
      actorId: guest.id,
      data: { activityId: activity.id, userId: guest.id },
    })
  }

  app.post(
    '/notifications/:id/action',
    { schema: { ...byId, body: Type.Object({ action: OneOf(...NOTIFICATION_ACTIONS) }) } },
    async ({ params, body, viewer }) => {
      // The search covers the viewer's own inbox, so another person's notification is refused just
      // like a deleted one.
      const entry = found(
        inboxOf(viewer.id).find(({ id }) => id === params.id),
        'Этого уведомления больше нет',
      )
      const activity = found(world.activities.get(entry.data?.activityId ?? ''), 'Этой встречи больше нет')
      actions[body.action](activity, viewer)
      // Reached only if the action didn't throw: a refused answer leaves the entry unread.
      entry.read = true
    },
  )

  app.get('/notifications/settings', async ({ viewer }) => ({ settings: viewer.notificationSettings }))

  app.put(
    '/notifications/settings',
    {
      schema: {
        body: Type.Object({
          invites: Switch,
          activityUpdates: Switch,
          afterMeeting: Switch,
          messages: Switch,
          communities: Switch,
        }),
      },
    },
    async ({ viewer, body }) => {
      // Switches missing from the body keep their values: { invites: false } leaves the other four
      // as they were. The account's own settings object is changed, and notify consults it before
      // the next push.
      Object.assign(viewer.notificationSettings, body)
      return { settings: viewer.notificationSettings }
    },
  )

  app.post(
    '/push-tokens',
    {
      schema: {
        body: Type.Object({
          token: Type.String({ minLength: 1, maxLength: 500 }),
          platform: Type.Literal('android'),
          projectId: Type.Optional(Type.String({ maxLength: 100 })),
          presentsDataOnly: Type.Optional(Type.Literal(true)),
        }),
      },
    },
    async ({ viewer, body }) => {
      // The token is the key, so a phone that signs in as somebody else moves to the new person
      // and stops getting the former one's pushes. A repeated registration replaces the old
      // record.
      world.pushTokens.set(body.token, { ...body, userId: viewer.id })
    },
  )

  app.delete('/push-tokens', { schema: { body: Type.Object({ token: Type.String() }) } }, async ({ viewer, body }) => {
    // The owner is compared because the token may have moved to another person meanwhile. A late
    // request from the former one must not silence the phone for them.
    if (world.pushTokens.get(body.token)?.userId === viewer.id) world.pushTokens.delete(body.token)
  })
}
