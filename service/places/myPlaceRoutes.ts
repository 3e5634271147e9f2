/** People's own places, and those who help with them. */
import { Type } from '@sinclair/typebox'

import { canEdit, canHost } from '@/lib/people/rights'
import type { HelperRole, MyPlace } from '@/lib/records'

import { forbidden, found, invalid, notFound } from '../core/refusals'
import type { Routes } from '../core/routing'
import { byId, byIdAndUser, FileUrl, NewHelper, Nullable, Text } from '../core/validation'
import type { Account } from '../people/records'
import { basicsOf } from '../people/rules'
import { NamedPoint } from './marks'
import { changeMyPlace, deleteMyPlace } from './myPlaces'
import type { StoredMyPlace } from './records'

const Detail = Nullable(Text(300))

const MyPlaceWrite = Type.Object({
  ...NamedPoint,
  ...{ address: Detail, entrance: Detail, floor: Detail, apartment: Detail, intercom: Detail },
  description: Nullable(Text(500)),
  photos: Type.Array(FileUrl, { maxItems: 6 }),
})

type Role = 'owner' | HelperRole

/**
 * Strangers have no role. After deletion the owner is null and the helpers are cleared, so then
 * nobody has one.
 */
const roleIn = ({ ownerId, helpers }: StoredMyPlace, userId: string): Role | undefined =>
  ownerId === userId ? 'owner' : helpers.get(userId)

/**
 * The default test in `allowed`: a route that names no other test is for the owner alone.
 */
const isOwner = (role?: Role): boolean => role === 'owner'

/**
 * Takes out who owns the place and who helps, and passes on the rest. A new field of StoredMyPlace
 * that clients must not see has to be taken out here as well.
 */
const myPlaceOf = ({ ownerId: _ownerId, helpers: _helpers, ...place }: StoredMyPlace): MyPlace => place

export const myPlaceRoutes: Routes = (app, world) => {
  /** The place, if the viewer's role in it allows what they ask for. */
  function allowed(id: string, viewer: Account, isAllowed = isOwner): StoredMyPlace {
    const place = world.myPlaces.get(id)
    // A deleted place stays in the map without an owner, so a lookup by id still finds it; here it
    // counts as gone.
    if (!place?.ownerId) throw notFound('Этого места больше нет')
    if (isAllowed(roleIn(place, viewer.id))) return place
    throw forbidden('Это может только владелец места')
  }

  app.get('/me/places', async ({ viewer }) => ({
    items: [...world.myPlaces.values()].filter(place => roleIn(place, viewer.id)).map(myPlaceOf),
  }))

  app.post('/me/places', { schema: { body: MyPlaceWrite } }, async ({ body, viewer }) => {
    // The body is spread first, so the id, owner and helpers set here win over anything it
    // carries.
    const place: StoredMyPlace = { ...body, id: world.chance.id(), ownerId: viewer.id, helpers: new Map() }
    world.myPlaces.set(place.id, place)
    return myPlaceOf(place)
  })

  app.patch('/me/places/:id', { schema: { ...byId, body: MyPlaceWrite } }, async ({ params, body, viewer }) => {
    // canEdit decides by role, so helpers may pass here as well as the owner.
    const place = allowed(params.id, viewer, canEdit)
    // The stored place is changed in place, so the answer below shows the new values, and its open
    // meetings move along with it.
    changeMyPlace(world, place, body)
    return myPlaceOf(place)
  })

  app.delete('/me/places/:id', { schema: byId }, async ({ params, viewer }) => {
    // Nothing leaves world.myPlaces: the record loses its owner and helpers but keeps its address
    // for the meetings that refer to it.
    deleteMyPlace(allowed(params.id, viewer))
  })

  app.get('/me/places/:id/helpers', { schema: byId }, async ({ params, viewer }) => {
    // canHost in place of the default lets roles other than the owner see the helpers; strangers
    // are refused.
    const { helpers } = allowed(params.id, viewer, canHost)
    return { helpers: [...helpers].map(([id, placeRole]) => ({ ...basicsOf(world, id), placeRole })) }
  })

  app.post('/me/places/:id/helpers', { schema: { ...byId, body: NewHelper } }, async ({ params, body, viewer }) => {
    const { helpers } = allowed(params.id, viewer)
    const { id } = found(world.accounts.get(body.userId), 'Такого человека нет')
    // Only the owner passes `allowed`, so this keeps the owner out of the helpers of their own
    // place.
    if (id === viewer.id) throw invalid('Это место и так ваше')
    // Adding somebody who already helps changes their role.
    helpers.set(id, body.role)
  })

  app.delete('/me/places/:id/helpers/:userId', { schema: byIdAndUser }, async ({ params, viewer }) => {
    // Only the owner can remove a helper; helpers cannot take themselves off. Removing somebody
    // who isn't one does nothing.
    allowed(params.id, viewer).helpers.delete(params.userId)
  })
}
