/** Bringing people into a meeting and sharing its work: invitations, requests, helpers, repeats. */
import { Type } from '@sinclair/typebox'

import type { ActivityTeam, HelperRole, InviteCandidate, JoinRequest, OwnCoffeeDraft } from '@/lib/records'

import { isoOf, moscowTime } from '../core/clock'
import { originOf } from '../core/ownFiles'
import { found, invalid, Refusal } from '../core/refusals'
import type { Routes } from '../core/routing'
import { byId, byIdAndUser, Moment, NewHelper } from '../core/validation'
import { notify } from '../notifications/live'
import { metBy } from '../people/profiles'
import { basicsOf, canFind, circleOf } from '../people/rules'
import { signedLink } from '../uploads/signedLinks'
import { allowed, seen } from './access'
import { approve, invite, inviteCode, isInvited, reject } from './inviting'
import { fillSeats, membershipOf } from './joining'
import { calendarFile, guestLink, shareData } from './links'
import { openSecondTable, repeatDraft, seriesOf, startSeries } from './repeating'
import {
  attendedBy,
  canEdit,
  canHelp,
  canKeepSeat,
  freeSeats,
  inLine,
  isInside,
  isOwner,
  latestFirst,
  seriesIdOf,
} from './rules'

const ABILITIES: Record<HelperRole, string> = {
  admin: 'Вы можете менять встречу и отвечать на заявки',
  organizer: 'Вы можете звать и отмечать людей',
}

export const organisingRoutes: Routes = (app, world) => {
  // ── Invitations ──

  app.get('/activities/:id/invite-candidates', { schema: byId }, async ({ params, viewer }) => {
    const activity = seen(world, params.id, viewer)
    const circle = circleOf(world, viewer.id)
    const candidates = [...new Set([...circle, ...metBy(world, viewer.id)])]
      .filter(id => canFind(world, viewer.id, id))
      .map((id): InviteCandidate => ({
        ...basicsOf(world, id),
        source: circle.has(id) ? 'circle' : 'met',
        invited: isInvited(activity, id),
      }))
    return { candidates }
  })

  app.post(
    '/activities/:id/invitations',
    { schema: { ...byId, body: Type.Object({ userIds: Type.Array(Type.String()) }) } },
    async ({ params, body, viewer }) => {
      const activity = allowed(world, params.id, viewer, canHelp)
      for (const id of body.userIds) found(world.accounts.get(id), 'Такого человека здесь нет')
      invite(world, activity, viewer, body.userIds)
    },
  )

  app.get('/activities/:id/guest-link', { schema: byId }, async request => {
    const { params, viewer } = request
    const activity = seen(world, params.id, viewer)
    const code = inviteCode(world, { inviterId: viewer.id, activityId: activity.id, takesSeat: false })
    return { url: guestLink(originOf(request), activity, code) }
  })

  // ── A seat for a friend ──

  app.post('/activities/:id/plus-one', { schema: byId }, async request => {
    const { params, viewer } = request
    const activity = seen(world, params.id, viewer)
    if (!isInside(activity, viewer.id)) throw new Refusal(403, 'NOT_MEMBER', 'Место для друга держат участники встречи')
    if (!canKeepSeat(world, activity)) {
      throw new Refusal(409, 'ACTIVITY_CLOSED', 'Место для друга можно придержать не позже чем за день до встречи')
    }
    const seat = activity.friendSeats.get(viewer.id)
    if (seat?.friendId) throw new Refusal(409, 'PLUS_ONE_TAKEN', 'Ваш друг уже идёт')
    if (!seat && freeSeats(world, activity) < 1) throw new Refusal(409, 'ACTIVITY_FULL', 'Свободных мест нет')
    activity.friendSeats.set(viewer.id, { friendId: null })
    const code = inviteCode(world, { inviterId: viewer.id, activityId: activity.id, takesSeat: true })
    return { url: guestLink(originOf(request), activity, code) }
  })

  app.delete('/activities/:id/plus-one', { schema: byId }, async ({ params, viewer }) => {
    const activity = seen(world, params.id, viewer)
    if (activity.friendSeats.get(viewer.id)?.friendId) {
      throw new Refusal(409, 'PLUS_ONE_TAKEN', 'Ваш друг уже занял это место')
    }
    activity.friendSeats.delete(viewer.id)
    fillSeats(world, activity)
  })

  // ── Links ──

  app.get('/activities/:id/share', { schema: byId }, async request => {
    const { params, viewer } = request
    const { id, title } = seen(world, params.id, viewer)
    const code = inviteCode(world, { inviterId: viewer.id, activityId: null, takesSeat: false })
    return shareData(`${originOf(request)}/a/${id}`, `Пойдём вместе: ${title}`, code)
  })

  app.get('/activities/:id/calendar-link', { schema: byId }, async ({ params, viewer }) => {
    const activity = seen(world, params.id, viewer)
    const name = `${activity.id}.ics`
    world.files.set(name, { type: 'text/calendar', bytes: Buffer.from(calendarFile(activity, world.clock.now())) })
    return { url: signedLink(world, name) }
  })

  // ── Requests ──

  app.get('/activities/:id/members/pending', { schema: byId }, async ({ params, viewer }) => {
    const activity = allowed(world, params.id, viewer, canEdit)
    const members = inLine(activity, 'pending').map((id): JoinRequest => ({
      ...basicsOf(world, id),
      requestedAt: isoOf(activity.members.get(id)!.since),
    }))
    return { members }
  })

  app.post('/activities/:id/members/:userId/approve', { schema: byIdAndUser }, async ({ params, viewer }) => {
    approve(world, allowed(world, params.id, viewer, canEdit), params.userId)
  })

  app.post('/activities/:id/members/:userId/reject', { schema: byIdAndUser }, async ({ params, viewer }) => {
    reject(world, allowed(world, params.id, viewer, canEdit), params.userId)
  })

  // ── Helpers ──

  const tellHelper = (activityId: string, userId: string, ownerId: string, title: string, body: string): void =>
    notify(world, userId, { type: 'team_changed', title, body, actorId: ownerId, data: { activityId } })

  app.get('/activities/:id/organizers', { schema: byId }, async ({ params, viewer }): Promise<ActivityTeam> => {
    const activity = seen(world, params.id, viewer)
    return {
      owner: basicsOf(world, activity.hostId),
      organizers: [...activity.members].flatMap(([id, { role }]) =>
        role ? [{ ...basicsOf(world, id), activityRole: role }] : [],
      ),
    }
  })

  app.post('/activities/:id/organizers', { schema: { ...byId, body: NewHelper } }, async ({ params, body, viewer }) => {
    const activity = allowed(world, params.id, viewer, isOwner)
    const { id } = found(world.accounts.get(body.userId), 'Такого человека здесь нет')
    if (id === viewer.id) throw invalid('Вы и так организатор')
    membershipOf(activity, id).role = body.role
    tellHelper(activity.id, id, viewer.id, `Вы помогаете со встречей: ${activity.title}`, ABILITIES[body.role])
  })

  app.delete('/activities/:id/organizers/:userId', { schema: byIdAndUser }, async ({ params, viewer }) => {
    const activity = allowed(world, params.id, viewer, isOwner)
    const membership = activity.members.get(params.userId)
    if (!membership?.role) return
    membership.role = null
    tellHelper(activity.id, params.userId, viewer.id, activity.title, 'Вы больше не помогаете с этой встречей')
  })

  // ── Repeats ──

  app.get('/activities/:id/series', { schema: byId }, async ({ params, viewer }) => ({
    series: seriesOf(world, seen(world, params.id, viewer)),
  }))

  app.post('/activities/:id/series', { schema: byId }, async ({ params, viewer }) => {
    startSeries(world, allowed(world, params.id, viewer, canEdit))
  })

  app.delete('/activities/:id/series', { schema: byId }, async ({ params, viewer }) => {
    world.activeSeries.delete(seriesIdOf(allowed(world, params.id, viewer, canEdit)) ?? '')
  })

  app.post(
    '/activities/:id/waitlist-clone',
    { schema: { ...byId, body: Type.Object({ startsAt: Type.Optional(Moment) }) } },
    async ({ params, body, viewer }) => openSecondTable(world, seen(world, params.id, viewer), viewer, body.startsAt),
  )

  app.get('/activities/:id/repeat-draft', { schema: byId }, async ({ params, viewer }) => ({
    draft: repeatDraft(world, allowed(world, params.id, viewer, canHelp), viewer.id),
  }))

  app.get('/me/own-coffee-draft', async ({ viewer }): Promise<{ draft: OwnCoffeeDraft }> => {
    const [last] = attendedBy(world, viewer.id)
      .filter(({ type, placeId }) => type === 'coffee' && placeId)
      .sort(latestFirst)
    return {
      draft: {
        startsAt: isoOf(moscowTime(world.clock.now(), 2, '19:00')),
        place: last && { name: last.place, lat: last.lat, lng: last.lng, placeId: last.placeId },
      },
    }
  })
}
