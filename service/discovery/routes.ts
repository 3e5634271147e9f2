/** Finding meetings: the feed, the map, and what lies behind a tag. */
import { Type } from '@sinclair/typebox'

import { distanceMeters } from '@/lib/geo/geometry'
import { type Activity, INTEREST_SECTIONS, type InterestPage, type MapMarker } from '@/lib/records'

import { activityFor, pointFor, statusOf, takesPart } from '../activities/rules'
import { pageOf } from '../core/pages'
import type { Routes } from '../core/routing'
import { byPath, CalendarDay, Latitude, Longitude, OneOf } from '../core/validation'
import { countsFor, interestSections, tagOf } from './interests'
import { findActivities, findableActivities, reasonFor } from './search'

const FeedQuery = Type.Object({
  lat: Latitude,
  lng: Longitude,
  radius: Type.Number({ minimum: 0 }),
  sort: Type.Optional(OneOf('match', 'distance')),
  limit: Type.Optional(Type.Integer({ minimum: 1 })),
  dateFrom: Type.Optional(CalendarDay),
  dateTo: Type.Optional(CalendarDay),
  access: Type.Optional(OneOf('free', 'approval')),
  q: Type.Optional(Type.String()),
  cursor: Type.Optional(Type.String()),
})

const Box = Type.Object({ minLat: Latitude, maxLat: Latitude, minLng: Longitude, maxLng: Longitude })

export const discoveryRoutes: Routes = (app, world) => {
  app.get('/activities', { schema: { querystring: FeedQuery } }, async ({ query, viewer }) =>
    pageOf(
      world,
      query,
      world.activities,
      () => findActivities(world, viewer, query),
      (activity): Activity => ({
        ...activityFor(world, activity, viewer),
        reason: reasonFor(world, activity, viewer),
        distanceMeters: distanceMeters(query, pointFor(activity, viewer.id)),
      }),
    ),
  )

  app.get('/activities/map', { schema: { querystring: Box } }, async ({ query, viewer }) => {
    const markers = new Map<string, MapMarker>()
    for (const activity of findableActivities(world, viewer.id)) {
      const { id, type, title, startsAt, endsAt, trackingEnabled } = activity
      const { lat, lng } = pointFor(activity, viewer.id)
      if (lat < query.minLat || lat > query.maxLat || lng < query.minLng || lng > query.maxLng) continue
      const shared = markers.get(`${lat} ${lng}`)
      if (shared) {
        shared.count = (shared.count ?? 1) + 1
        continue
      }
      const liveMap = trackingEnabled && statusOf(world, activity) === 'ongoing' && takesPart(activity, viewer.id)
      markers.set(`${lat} ${lng}`, { id, type, title, startsAt, endsAt, lat, lng, count: 1, liveMap })
    }
    return { markers: [...markers.values()] }
  })

  app.get('/me/interests', async ({ viewer }) => ({
    items: viewer.interestTags.map(tag => ({ tag, counts: countsFor(world, tag, viewer.id) })),
  }))

  app.get('/interests/:tag', { schema: byPath('tag') }, async ({ params, viewer }): Promise<InterestPage> => {
    const tag = tagOf(params.tag)
    const { activities, people, places, communities } = interestSections(world, tag, viewer)
    return {
      tag,
      counts: countsFor(world, tag, viewer.id),
      activities: activities(),
      people: people(),
      places: places(),
      communities: communities(),
    }
  })

  app.get(
    '/interests/:tag/:section',
    {
      schema: {
        params: Type.Object({ tag: Type.String(), section: OneOf(...INTEREST_SECTIONS) }),
        querystring: Type.Object({ cursor: Type.Optional(Type.String()) }),
      },
    },
    async ({ params, query, viewer }) => interestSections(world, tagOf(params.tag), viewer)[params.section](query),
  )
}
