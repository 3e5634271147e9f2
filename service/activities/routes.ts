/** A meeting itself: making and changing it, coming in and out, being there. */
import { Type } from '@sinclair/typebox'

import { HOW_TO_FIND_MAX, PURPOSE_MAX, RULE_MAX, RULES_LIMIT } from '@/lib/activities/limits'
import {
  ACTIVITY_TYPES,
  type ActivityMember,
  type ActivityTopic,
  TRACKING_HOURS,
  TRAVEL_MODES,
  VISIBILITIES,
} from '@/lib/records'

import { forbidden, found, Refusal } from '../core/refusals'
import type { Routes } from '../core/routing'
import { byId, byPath, FileUrl, Latitude, Longitude, Moment, Nullable, OneOf, Text } from '../core/validation'
import { sharingFor } from '../location/rules'
import { basicsOf, hasWord } from '../people/rules'
import type { World } from '../world'
import { allowed, existing, seen } from './access'
import { checkIn, readCheckInCode } from './checkIns'
import { cancelActivity, createActivity, deleteActivity, editActivity } from './editing'
import { confirm, join, leave } from './joining'
import type { StoredActivity } from './records'
import { passOver } from './repeating'
import {
  activityFor,
  attendedBy,
  canEdit,
  canHelp,
  hasCome,
  insiders,
  isAttendanceTaken,
  isFirstFor,
  isInside,
  isOwner,
  takesPart,
} from './rules'

const TOPICS_PER_PERSON = 3

/**
 * The shape of a new meeting, and, with every field made optional, of a change to one. A Nullable
 * field that isn't Optional has to be sent when creating, if only as null. For placeTbd the one
 * value taken is true; otherwise it is left out. The groupId can be the seriesId of a repeat
 * draft, which adds the meeting to that series.
 */
const Write = Type.Object({
  type: OneOf(...ACTIVITY_TYPES),
  title: Text(120),
  description: Nullable(Type.String({ maxLength: 4000 })),
  place: Type.Optional(Text(300)),
  placeId: Type.Optional(Nullable(Type.String())),
  userPlaceId: Type.Optional(Nullable(Type.String())),
  lat: Type.Optional(Latitude),
  lng: Type.Optional(Longitude),
  placeTbd: Type.Optional(Type.Literal(true)),
  secret: Nullable(Type.String({ maxLength: 500 })),
  startsAt: Moment,
  endsAt: Nullable(Moment),
  capacity: Type.Integer({ minimum: 0, maximum: 10_000 }),
  visibility: OneOf(...VISIBILITIES),
  requiresApproval: Type.Boolean(),
  trackingEnabled: Type.Boolean(),
  interestTags: Type.Array(Text(40), { maxItems: 20 }),
  communityId: Nullable(Type.String()),
  purpose: Type.Optional(Nullable(Type.String({ maxLength: PURPOSE_MAX }))),
  rules: Type.Optional(Type.Array(Text(RULE_MAX), { maxItems: RULES_LIMIT })),
  howToFind: Type.Optional(Nullable(Type.String({ maxLength: HOW_TO_FIND_MAX }))),
  travelMode: Type.Optional(OneOf(...TRAVEL_MODES)),
  trackingHours: Type.Optional(Type.Union(TRACKING_HOURS.map(hours => Type.Literal(hours)))),
  groupId: Type.Optional(Type.String()),
  createdVia: Type.Optional(Type.Literal('manual')),
})

/**
 * Makes a new refusal at each call, for those who may see a meeting but don't take part in it.
 */
const notMember = () => new Refusal(403, 'NOT_MEMBER', 'Это могут только участники встречи')

/**
 * Handlers first get the meeting through a helper, mostly one that takes the viewer into account,
 * then hand it to the function that holds the rule, and answer in the viewer's own terms. The
 * stored meeting is changed in place, so what is read after a change already shows it. Where
 * nothing is returned, success is the whole answer.
 */
export const activityRoutes: Routes = (app, world) => {
  app.get('/activities/:id', { schema: byId }, async ({ params, viewer }) => ({
    activity: activityFor(world, seen(world, params.id, viewer), viewer),
  }))

  app.post('/activities', { schema: { body: Write } }, async ({ body, viewer }) => ({
    activity: activityFor(world, createActivity(world, viewer, body), viewer),
  }))

  app.patch('/activities/:id', { schema: { ...byId, body: Type.Partial(Write) } }, async ({ params, body, viewer }) => {
    // Who may edit is settled before anything is touched. Then editActivity works on this same
    // object, so the answer below needs no second look-up.
    const activity = allowed(world, params.id, viewer, canEdit)
    editActivity(world, activity, viewer, body)
    return { activity: activityFor(world, activity, viewer) }
  })

  app.delete('/activities/:id', { schema: byId }, async ({ params, viewer }) => {
    const activity = allowed(world, params.id, viewer, isOwner)
    deleteActivity(world, activity)
    // Has to follow the deleting. While the meeting was still stored it would count as the one
    // ahead, and keepOneAhead would make no other; a series with nothing else in it would also
    // look as if it had something left. The object itself is still needed, as the pattern for the
    // next one.
    passOver(world, activity)
  })

  app.post(
    '/activities/:id/cancel',
    { schema: { ...byId, body: Type.Object({ reason: Text(500) }) } },
    async ({ params, body, viewer }) => {
      // A cancelled meeting stays in the world, unlike a deleted one, and its series goes on from
      // it by the clock.
      cancelActivity(world, allowed(world, params.id, viewer, isOwner), body.reason.trim())
    },
  )

  // ── Coming in and out ──

  app.post(
    '/activities/:id/join',
    { schema: { ...byId, body: Type.Object({ guestRef: Type.Optional(Type.String()) }) } },
    async ({ params, body, viewer }) => {
      const activity = existing(world, params.id, viewer)
      // The status is what join returns, so the client learns how the request ended and needn't
      // assume a seat.
      return { membership: { status: join(world, activity, viewer.id, body.guestRef) } }
    },
  )

  app.post('/activities/:id/leave', { schema: byId }, async ({ params, viewer }) => {
    // Taken straight from the world and not through seen: whether the viewer can still see the
    // meeting plays no part in leaving it.
    leave(world, found(world.activities.get(params.id)), viewer.id)
  })

  app.post('/activities/:id/confirm', { schema: byId }, async ({ params, viewer }) => {
    confirm(world, seen(world, params.id, viewer), viewer.id)
  })

  // ── Being there ──

  app.get(
    '/activities/:id/members',
    {
      schema: {
        ...byId,
        querystring: Type.Object({
          q: Type.Optional(Type.String()),
          limit: Type.Optional(Type.Integer({ minimum: 1 })),
        }),
      },
    },
    async ({ params, query, viewer }) => {
      const activity = seen(world, params.id, viewer)
      // Members are built before the search because the name to search by comes with them. The cut
      // is last, so a limit of 20 means twenty matches, not the matches among the first twenty.
      const members = insiders(activity).map(id => memberFor(world, activity, id, viewer.id))
      // Whoever wants more has to say so.
      const { q = '', limit = 20 } = query
      return { members: members.filter(({ name }) => hasWord(name, q)).slice(0, limit) }
    },
  )

  app.get('/activities/:id/checkins', { schema: byId }, async ({ params, viewer }) => {
    const activity = allowed(world, params.id, viewer, takesPart)
    // Somebody who hasn't checked in has null here and is left out. The answer carries bare ids,
    // without the times.
    const checkedIn = insiders(activity).filter(id => activity.members.get(id)?.checkedInAt)
    return { checkins: checkedIn.map(userId => ({ userId })) }
  })

  // The time window is kept by checkIn: for a meeting at 12:00 it refuses at 10:00 with
  // CHECKIN_CLOSED and lets the guest in at 12:00.
  app.post(
    '/activities/:id/checkins',
    {
      schema: {
        ...byId,
        body: Type.Object({
          method: OneOf('manual', 'push', 'geofence'),
          clientCheckinId: Type.Optional(Type.String({ maxLength: 100 })),
        }),
      },
    },
    async ({ params, viewer }) => checkIn(world, seen(world, params.id, viewer), viewer.id),
  )

  app.post(
    '/activities/:id/checkins/scan',
    { schema: { ...byId, body: Type.Object({ qrToken: Type.String() }) } },
    async ({ params, body, viewer }) => {
      // Here the viewer is the one who scans, and the person to check in comes out of the code.
      // That is why the right to help is asked of the viewer, and checkIn further down gets
      // guestId.
      const activity = allowed(world, params.id, viewer, canHelp)
      const guestId = readCheckInCode(world, body.qrToken)
      if (!guestId) throw new Refusal(400, 'QR_INVALID', 'Код не подходит. Попросите обновить его')
      // Tells a second scan of the same guest apart from a first one. A person who is no member at
      // all passes this line, since there is no record to look at, and is left to checkIn.
      if (activity.members.get(guestId)?.checkedInAt) {
        throw new Refusal(409, 'ALREADY_CHECKED_IN', 'Этот человек уже отмечен')
      }
      checkIn(world, activity, guestId, true)
      const { id, name } = basicsOf(world, guestId)
      return { user: { id, name } }
    },
  )

  app.post(
    '/activities/:id/attendance',
    {
      schema: {
        ...byId,
        body: Type.Object({ entries: Type.Array(Type.Object({ userId: Type.String(), attended: Type.Boolean() })) }),
      },
    },
    async ({ params, body, viewer }) => {
      const activity = allowed(world, params.id, viewer, canHelp)
      for (const { userId, attended } of body.entries) {
        // Entries for people who aren't inside are passed over without an error, so one outdated
        // id doesn't spoil the rest. If a person is listed twice, the later entry holds. Their own
        // check-in isn't touched.
        if (isInside(activity, userId)) activity.members.get(userId)!.attended = attended
      }
    },
  )

  // ── Photos and topics ──

  app.get('/activities/:id/photos', { schema: byId }, async ({ params, viewer }) => ({
    photos: seen(world, params.id, viewer).photos,
  }))

  app.post(
    '/activities/:id/photos',
    { schema: { ...byId, body: Type.Object({ url: FileUrl }) } },
    async ({ params, body, viewer }) => {
      const activity = seen(world, params.id, viewer)
      // Seeing a meeting isn't enough to add to it. The two steps give two answers: seen decides
      // whether the viewer gets the meeting, and this line refuses onlookers with NOT_MEMBER.
      if (!takesPart(activity, viewer.id)) throw notMember()
      activity.photos.push({ id: world.chance.id(), url: body.url })
    },
  )

  // A stored topic keeps the id of its author alone; name and the rest are looked up for each
  // answer.
  const topicsOf = (activity: StoredActivity): ActivityTopic[] =>
    activity.topics.map(({ id, text, authorId }) => ({ id, text, author: basicsOf(world, authorId) }))

  app.get('/activities/:id/topics', { schema: byId }, async ({ params, viewer }) => ({
    topics: topicsOf(seen(world, params.id, viewer)),
  }))

  app.post(
    '/activities/:id/topics',
    { schema: { ...byId, body: Type.Object({ texts: Type.Array(Text(200), { minItems: 1 }) }) } },
    async ({ params, body, viewer }) => {
      const activity = seen(world, params.id, viewer)
      if (!takesPart(activity, viewer.id)) throw notMember()
      const own = activity.topics.filter(({ authorId }) => authorId === viewer.id)
      // Counts what the person has there now plus the whole request. With two topics already, one
      // more gives 3 and passes, while two more give 4 and are refused together: nothing of the
      // request is stored.
      if (own.length + body.texts.length > TOPICS_PER_PERSON) {
        throw new Refusal(422, 'TOO_MANY_TOPICS', `Можно предложить не больше ${TOPICS_PER_PERSON} тем`)
      }
      activity.topics.push(...body.texts.map(text => ({ id: world.chance.id(), text, authorId: viewer.id })))
      return { topics: topicsOf(activity) }
    },
  )

  app.delete('/activities/:id/topics/:topicId', { schema: byPath('id', 'topicId') }, async ({ params, viewer }) => {
    const activity = seen(world, params.id, viewer)
    const topic = found(activity.topics.find(({ id }) => id === params.topicId))
    // The host may remove a topic as well as its author. Removing one frees a place under the
    // author's limit, because that counts the topics still there.
    if (![topic.authorId, activity.hostId].includes(viewer.id)) throw forbidden('Убрать тему может только её автор')
    activity.topics = activity.topics.filter(({ id }) => id !== topic.id)
  })
}

/** Marks are for those who make them; others learn only who counts as having come. */
function memberFor(world: World, activity: StoredActivity, id: string, viewerId: string): ActivityMember {
  // Decides below whether this viewer sees the marks themselves or just what follows from them.
  const mayMark = canHelp(activity, viewerId)
  // Relies on the id coming from insiders of the same meeting; for anybody else there may be no
  // record and this would throw.
  const { status, checkedInAt, scanned, attended } = activity.members.get(id)!
  // Say a guest has checked in without a scan: arrived is true for everybody, checkedIn is true at
  // once for a helper, but false for other guests until attendance is taken. A helper gets
  // attended for a guest once it is marked; before that it is undefined and drops out of the JSON.
  // For the host an unmarked null is passed on as it is. Statuses other than confirmed are all
  // told as joined.
  return {
    ...basicsOf(world, id),
    membershipStatus: status === 'confirmed' ? 'confirmed' : 'joined',
    arrived: checkedInAt !== null && !scanned,
    checkedIn: mayMark ? checkedInAt !== null : isAttendanceTaken(activity) && hasCome(activity, id),
    attended: mayMark && (attended !== null || id === activity.hostId) ? attended : undefined,
    firstTimer: isFirstFor(world, activity, id),
    happenedCount: attendedBy(world, id).length,
    sharingLocation: !!sharingFor(world, activity, id, viewerId),
  }
}
