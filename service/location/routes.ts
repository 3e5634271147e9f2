/** Live location during a meeting: switching it, the points of phones, and the map of everybody. */
import { Type } from '@sinclair/typebox'

import { HOUR_MS } from '@/lib/durations'

import { seen } from '../activities/access'
import type { StoredActivity } from '../activities/records'
import { isInside, isOpen } from '../activities/rules'
import { isoOf } from '../core/clock'
import { Refusal } from '../core/refusals'
import type { Routes } from '../core/routing'
import { byId, byIdAndUser, Latitude, Longitude, Moment } from '../core/validation'
import type { Account } from '../people/records'
import { openSharing, positionsIn, runningSharing, sharingFor, takePoints } from './rules'

const EXTENSION = 2 * HOUR_MS

const Measure = Type.Optional(Type.Number())
const Point = Type.Object({
  lat: Latitude,
  lng: Longitude,
  recordedAt: Moment,
  accuracyM: Measure,
  speedMs: Measure,
  headingDeg: Measure,
})
const Batch = Type.Object({ points: Type.Array(Point, { maxItems: 300 }) })

const closed = (message: string) => new Refusal(422, 'SHARING_CLOSED', message)

export const locationRoutes: Routes = (app, world) => {
  function joined(id: string, viewer: Account): StoredActivity {
    const activity = seen(world, id, viewer)
    if (!isInside(activity, viewer.id)) throw new Refusal(403, 'NOT_MEMBER', 'Карта открыта только участникам встречи')
    return activity
  }

  function tracked(id: string, viewer: Account): StoredActivity {
    const activity = joined(id, viewer)
    if (!activity.trackingEnabled) throw new Refusal(409, 'TRACKING_DISABLED', 'На этой встрече геопозиция выключена')
    return activity
  }

  app.post('/activities/:id/location/sharing', { schema: byId }, async ({ params, viewer }) => {
    const activity = tracked(params.id, viewer)
    if (!isOpen(world, activity)) throw closed('Встреча уже закончилась')
    return { closesAt: isoOf(openSharing(world, activity, viewer.id).closesAt) }
  })

  app.delete('/activities/:id/location/sharing', { schema: byId }, async ({ params, viewer }) => {
    const activity = world.activities.get(params.id)
    const sharing = activity && runningSharing(world, activity, viewer.id)
    if (sharing) sharing.closesAt = world.clock.now()
  })

  app.post('/activities/:id/location/sharing/extend', { schema: byId }, async ({ params, viewer }) => {
    const sharing = runningSharing(world, seen(world, params.id, viewer), viewer.id)
    if (!sharing) throw new Refusal(409, 'NOT_SHARING', 'Показ уже выключен')
    sharing.closesAt += EXTENSION
    return { closesAt: isoOf(sharing.closesAt) }
  })

  app.post(
    '/activities/:id/location/points',
    { schema: { ...byId, body: Batch } },
    async ({ params, body, viewer }) => {
      const activity = joined(params.id, viewer)
      const sharing = activity.trackingEnabled && activity.sharing.get(viewer.id)
      if (!sharing || !takePoints(world, sharing, body.points)) throw closed('Показ уже выключен')
    },
  )

  app.get('/activities/:id/location/positions', { schema: byId }, async ({ params, viewer }) => ({
    positions: positionsIn(world, tracked(params.id, viewer), viewer.id),
  }))

  app.get('/activities/:id/location/track/:userId', { schema: byIdAndUser }, async ({ params, viewer }) => {
    const points = sharingFor(world, tracked(params.id, viewer), params.userId, viewer.id)?.points ?? []
    return { points: points.map(({ lat, lng }) => ({ lat, lng })) }
  })
}
