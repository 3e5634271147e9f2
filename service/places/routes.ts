/** Places, their addresses, and the meetings held there. */
import { Type } from '@sinclair/typebox'

import type { Coordinates } from '@/lib/records'

import { activityFor, isInside, openActivities, soonestFirst } from '../activities/rules'
import { pageOf } from '../core/pages'
import { found } from '../core/refusals'
import type { Routes } from '../core/routing'
import { byId, Latitude, Longitude } from '../core/validation'
import { findableActivities } from '../discovery/search'
import { addressAt, findAddress, findPlaces, placeDetailsFor, placeFor } from './rules'

/**
 * Each half is optional by itself; pointOf turns a lone latitude or longitude into no point at
 * all.
 */
const Near = { lat: Type.Optional(Latitude), lng: Type.Optional(Longitude) }

/**
 * Compared with undefined, because 0 is a valid coordinate and a plain truth test would lose it.
 */
const pointOf = ({ lat, lng }: Partial<Coordinates>): Coordinates | undefined =>
  lat === undefined || lng === undefined ? undefined : { lat, lng }

export const placeRoutes: Routes = (app, world) => {
  app.get(
    '/places/search',
    { schema: { querystring: Type.Object({ q: Type.String(), pageToken: Type.Optional(Type.String()), ...Near }) } },
    async ({ query }) => {
      const near = pointOf(query)
      // findPlaces gives ids already in order, world.places holds their records, and placeFor
      // shapes what goes out, with the distance if a point was given.
      const { items, nextCursor } = pageOf(
        world,
        { cursor: query.pageToken },
        world.places,
        () => findPlaces(world, query.q, near),
        place => placeFor(world, place, near),
      )
      return { items, nextPageToken: nextCursor }
    },
  )

  // Beyond the reach of both listed places and known streets there is no address, and the answer
  // is "not found".
  app.get(
    '/places/reverse',
    { schema: { querystring: Type.Object({ lat: Latitude, lng: Longitude }) } },
    async ({ query }) => found(addressAt(world, query), 'По этой точке адреса нет'),
  )

  app.get(
    '/places/geocode',
    { schema: { querystring: Type.Object({ q: Type.String(), ...Near }) } },
    async ({ query }) => found(findAddress(world, query.q), 'Такого адреса не нашлось'),
  )

  // No point is passed on, so the details carry no distance.
  app.get('/places/:id', { schema: byId }, async ({ params }) =>
    placeDetailsFor(world, found(world.places.get(params.id), 'Этого места больше нет')),
  )

  app.get('/places/:id/activities', { schema: byId }, async ({ params, viewer }) => {
    // Only a listed place's own id works here; a meeting's or an entry's id is not resolved and is
    // not found.
    const { id } = found(world.places.get(params.id), 'Этого места больше нет')
    // Worked out once, outside the filter. `includes` compares by identity, so these must be the
    // same objects that openActivities gives.
    const findable = findableActivities(world, viewer.id)
    // Besides what the viewer could find by searching, this keeps the meetings they are already
    // inside, which search may leave out.
    const here = openActivities(world)
      .filter(activity => findable.includes(activity) || isInside(activity, viewer.id))
      .filter(({ placeId }) => placeId === id)
      .sort(soonestFirst)
    return { items: here.map(activity => activityFor(world, activity, viewer)) }
  })
}
