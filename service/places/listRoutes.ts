/** Lists of places: making, filling, sharing and saving them. */
import { Type } from '@sinclair/typebox'

import type { PlaceMarks } from '@/lib/records'

import { found, invalid } from '../core/refusals'
import type { Routes } from '../core/routing'
import { byId, byIdAndUser, byPath, FileUrl, Nullable, OneOf, Text } from '../core/validation'
import { basicsOf } from '../people/rules'
import { itemsFor, listFor, ownList, roleIn, seenList, writableList, writesIn } from './lists'
import { findNotes, NamedPoint, notesAt, placeKeyOf } from './marks'
import type { StoredPlaceList } from './records'

/**
 * Serves both making and editing. No field is optional, so an edit sends the whole form, with null
 * for an empty description or cover.
 */
const ListWrite = Type.Object({
  name: Text(200),
  description: Nullable(Text(2000)),
  coverUrl: Nullable(FileUrl),
  visibility: OneOf('private', 'link'),
})

const byItem = byPath('id', 'itemId')

/**
 * Compares place keys, not the ids that come in requests, so an id must go through `placeKeyOf`
 * first.
 */
const holds = ({ items }: StoredPlaceList, key: string): boolean => items.some(({ placeKey }) => placeKey === key)

/**
 * Three helpers guard the handlers: `seenList` for reading and saving, `writableList` for the
 * items and the view of collaborators, `ownList` for settings, deletion and the choice of
 * collaborators. Each is called before anything is changed.
 */
export const placeListRoutes: Routes = (app, world) => {
  const writtenBy = (userId: string) => [...world.placeLists.values()].filter(list => writesIn(list, userId))

  app.get('/me/place-lists', async ({ viewer }) => {
    const saved = [...world.placeLists.values()].filter(list => roleIn(list, viewer.id) === 'subscriber')
    const shown = (list: StoredPlaceList) => listFor(world, list, viewer.id)
    return { mine: writtenBy(viewer.id).map(shown), saved: saved.map(shown) }
  })

  app.post('/me/place-lists', { schema: { body: ListWrite } }, async ({ body, viewer }) => {
    const id = world.chance.id()
    // New Sets for each list; a shared constant would mix the people of different lists.
    const people = { ownerId: viewer.id, collaborators: new Set<string>(), savedBy: new Set<string>() }
    // The owner, the id and the empty items come after the body, so nothing sent under those names
    // can replace them.
    const list = { ...body, ...people, id, items: [] }
    world.placeLists.set(id, list)
    return { list: listFor(world, list, viewer.id) }
  })

  app.get('/place-lists/:id', { schema: byId }, async ({ params, viewer }) => {
    const list = seenList(world, params.id, viewer.id)
    return { list: listFor(world, list, viewer.id), items: itemsFor(world, list, viewer.id) }
  })

  app.patch('/place-lists/:id', { schema: { ...byId, body: ListWrite } }, async ({ params, body, viewer }) => {
    // The stored list is changed in place, so its items, collaborators and saves carry over.
    // `ownList` is evaluated first, and a refusal leaves the list untouched.
    const list = Object.assign(ownList(world, params.id, viewer.id), body)
    // Going private drops everybody who had saved the list, and opening it by link again doesn't
    // bring them back. Collaborators stay.
    if (list.visibility === 'private') list.savedBy.clear()
    return { list: listFor(world, list, viewer.id) }
  })

  app.delete('/place-lists/:id', { schema: byId }, async ({ params, viewer }) => {
    world.placeLists.delete(ownList(world, params.id, viewer.id).id)
  })

  app.post('/place-lists/:id/save', { schema: byId }, async ({ params, viewer }) => {
    // Saving a private list passes without an error and without effect. Saving twice is harmless,
    // as `savedBy` is a Set.
    const list = seenList(world, params.id, viewer.id)
    // A collaborator would keep a private list in sight after being dismissed.
    if (list.visibility === 'link') list.savedBy.add(viewer.id)
  })

  app.delete('/place-lists/:id/save', { schema: byId }, async ({ params, viewer }) => {
    // There is no check of access, so a person can drop a list they may no longer see. An unknown
    // id does nothing.
    world.placeLists.get(params.id)?.savedBy.delete(viewer.id)
  })

  // ───────────── What is in a list ─────────────

  app.get('/places/:id/lists', { schema: byId }, async ({ params, viewer }): Promise<PlaceMarks> => {
    // Lists and notes both go by this key. A place without notes counts as not visited.
    const key = placeKeyOf(world, params.id)
    return {
      items: writtenBy(viewer.id).map(list => ({ id: list.id, name: list.name, contains: holds(list, key) })),
      visited: findNotes(world, key)?.visitedBy.has(viewer.id) ?? false,
    }
  })

  app.post(
    '/place-lists/:id/items',
    { schema: { ...byId, body: Type.Object({ placeId: Text(200), ...NamedPoint }) } },
    async ({ params, body, viewer }) => {
      const list = writableList(world, params.id, viewer.id)
      const placeKey = placeKeyOf(world, body.placeId)
      // Runs before the item is added, and also when the place is already in the list.
      notesAt(world, placeKey, body)
      // Adding a place again keeps the old item with its id and note.
      if (!holds(list, placeKey)) list.items.push({ id: world.chance.id(), placeKey, note: null })
    },
  )

  app.patch(
    '/place-lists/:id/items/:itemId',
    { schema: { ...byItem, body: Type.Object({ note: Nullable(Text(500)) }) } },
    async ({ params, body, viewer }) => {
      // The search stays within this list, so an item id from another list isn't found. A null
      // note clears the old one.
      const item = writableList(world, params.id, viewer.id).items.find(({ id }) => id === params.itemId)
      found(item, 'Этого места уже нет в списке').note = body.note
    },
  )

  app.delete('/place-lists/:id/items/:itemId', { schema: byItem }, async ({ params, viewer }) => {
    const list = writableList(world, params.id, viewer.id)
    // An item that is already gone is no error here, unlike when editing its note, so the request
    // can be repeated.
    list.items = list.items.filter(({ id }) => id !== params.itemId)
  })

  // ───────────── Who fills it ─────────────

  app.get('/place-lists/:id/collaborators', { schema: byId }, async ({ params, viewer }) => ({
    collaborators: [...writableList(world, params.id, viewer.id).collaborators].map(id => basicsOf(world, id)),
  }))

  app.post(
    '/place-lists/:id/collaborators',
    { schema: { ...byId, body: Type.Object({ userId: Type.String() }) } },
    async ({ params, body, viewer }) => {
      const { collaborators } = ownList(world, params.id, viewer.id)
      // The account must exist: `basicsOf` throws on an unknown id, and one stray entry would
      // break the whole list of collaborators.
      const { id } = found(world.accounts.get(body.userId), 'Такого человека нет')
      if (id === viewer.id) throw invalid('Этот список и так ваш')
      // This is the list's own Set, not a copy, so adding to it is all the saving there is.
      collaborators.add(id)
    },
  )

  app.delete('/place-lists/:id/collaborators/:userId', { schema: byIdAndUser }, async ({ params, viewer }) => {
    // Only the right to fill the list goes; places the person has added stay in it.
    ownList(world, params.id, viewer.id).collaborators.delete(params.userId)
  })
}
