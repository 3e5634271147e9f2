/** A trip's route and stays, and the directory of flights. */
import { FormatRegistry, Type } from '@sinclair/typebox'

import { LEG_KINDS, LEGS_MODES, type LegWrite, type StayWrite, type TripLeg } from '@/lib/records'

import { allowed } from '../activities/access'
import type { StoredActivity } from '../activities/records'
import { canEdit, takesPart } from '../activities/rules'
import { forbidden, found, invalid } from '../core/refusals'
import type { Routes } from '../core/routing'
import { byId, byPath, CalendarDay, FileUrl, Moment, Nullable, OneOf, Text } from '../core/validation'
import type { Account } from '../people/records'
import { basicsOf } from '../people/rules'
import { findFlight } from './flights'

FormatRegistry.Set('zone', zone => {
  try {
    return Boolean(new Intl.DateTimeFormat('ru', { timeZone: zone }))
  } catch {
    return false
  }
})

const Leg = Type.Object({
  kind: OneOf(...LEG_KINDS),
  fromTitle: Type.String({ maxLength: 200 }),
  toTitle: Type.String({ maxLength: 200 }),
  reference: Nullable(Type.String({ maxLength: 100 })),
  departAt: Moment,
  departTz: Type.Optional(Type.String({ format: 'zone' })),
  bookingUrl: Nullable(FileUrl),
  bookingName: Nullable(Type.String({ maxLength: 300 })),
  bookingMime: Nullable(Type.String({ maxLength: 200 })),
})

const Stay = Type.Object({
  title: Text(200),
  address: Nullable(Type.String({ maxLength: 300 })),
  checkIn: CalendarDay,
  checkOut: CalendarDay,
})

const byLeg = byPath('id', 'legId')
const byStay = byPath('id', 'stayId')

export const tripRoutes: Routes = (app, world) => {
  const shown = (leg: TripLeg): TripLeg => (leg.userId ? { ...leg, user: basicsOf(world, leg.userId) } : leg)

  /** A common leg belongs to the organisers, a personal one to its owner. */
  const ownLeg = (activity: StoredActivity, legId: string, viewer: Account): TripLeg => {
    const leg = found(
      activity.legs.find(({ id }) => id === legId),
      'Этого отрезка пути больше нет',
    )
    const mayChange = leg.userId ? leg.userId === viewer.id : canEdit(activity, viewer.id)
    if (!mayChange) throw forbidden('Этот отрезок пути добавили не вы')
    return leg
  }

  app.get('/activities/:id/legs', { schema: byId }, async ({ params, viewer }) => {
    const activity = allowed(world, params.id, viewer, takesPart)
    // The way of somebody who has left waits for their return.
    const legs = activity.legs.filter(({ userId }) => !userId || takesPart(activity, userId))
    return { legs: legs.toSorted((a, b) => a.departAt.localeCompare(b.departAt)).map(shown) }
  })

  app.post(
    '/activities/:id/legs',
    { schema: { ...byId, body: Type.Object({ ...Leg.properties, mine: Type.Boolean() }) } },
    async ({ params, body, viewer }) => {
      const { mine, ...write } = body
      const activity = allowed(world, params.id, viewer, mine ? takesPart : canEdit)
      const leg = { ...write, id: world.chance.id(), userId: mine ? viewer.id : null }
      activity.legs.push(leg)
      return { leg: shown(leg) }
    },
  )

  app.patch('/activities/:id/legs/:legId', { schema: { ...byLeg, body: Leg } }, async ({ params, body, viewer }) => {
    const leg = ownLeg(allowed(world, params.id, viewer, takesPart), params.legId, viewer)
    return { leg: shown(Object.assign(leg, body satisfies LegWrite)) }
  })

  app.delete('/activities/:id/legs/:legId', { schema: byLeg }, async ({ params, viewer }) => {
    const activity = allowed(world, params.id, viewer, takesPart)
    const leg = ownLeg(activity, params.legId, viewer)
    activity.legs = activity.legs.filter(other => other !== leg)
  })

  app.patch(
    '/activities/:id/legs-mode',
    { schema: { ...byId, body: Type.Object({ mode: OneOf(...LEGS_MODES) }) } },
    async ({ params, body, viewer }) => {
      const activity = allowed(world, params.id, viewer, canEdit)
      activity.legsMode = body.mode
      return { legsMode: activity.legsMode }
    },
  )

  // ── Stays ──

  const refuseEarlyEnd = ({ checkIn, checkOut }: StayWrite): void => {
    if (checkOut < checkIn) throw invalid('Выезд не может быть раньше заезда')
  }

  app.get('/activities/:id/stays', { schema: byId }, async ({ params, viewer }) => {
    const { stays } = allowed(world, params.id, viewer, takesPart)
    return { stays: stays.toSorted((a, b) => a.checkIn.localeCompare(b.checkIn)) }
  })

  app.post('/activities/:id/stays', { schema: { ...byId, body: Stay } }, async ({ params, body, viewer }) => {
    const activity = allowed(world, params.id, viewer, canEdit)
    refuseEarlyEnd(body)
    const stay = { ...body, id: world.chance.id() }
    activity.stays.push(stay)
    return { stay }
  })

  app.patch(
    '/activities/:id/stays/:stayId',
    { schema: { ...byStay, body: Stay } },
    async ({ params, body, viewer }) => {
      const { stays } = allowed(world, params.id, viewer, canEdit)
      refuseEarlyEnd(body)
      const stay = found(
        stays.find(({ id }) => id === params.stayId),
        'Этого ночлега больше нет',
      )
      return { stay: Object.assign(stay, body) }
    },
  )

  app.delete('/activities/:id/stays/:stayId', { schema: byStay }, async ({ params, viewer }) => {
    const activity = allowed(world, params.id, viewer, canEdit)
    activity.stays = activity.stays.filter(({ id }) => id !== params.stayId)
  })

  app.get('/flights/:code', { schema: byPath('code') }, async ({ params }) => ({
    flight: findFlight(params.code, world.clock.now()),
  }))
}
