/** Lists of places, kept to oneself or shared by link, and the marks on places visited. */
import { listFrom, recordFrom, withLists } from '../client/answers'
import { api, path } from '../client/api'
import { createFromForm } from '../client/createOnce'
import { deleteRecord } from '../client/deleteRecord'
import { makeSure } from '../client/whatBecameOf'
import type { PersonBasics, PlaceList, PlaceListItem, PlaceListWrite, PlaceMarks, PlacePoint } from '../records'

/**
 * Both are arrays even when the answer lacks them; `listMyPlaceLists` fills the gaps.
 */
interface MyPlaceLists {
  mine: PlaceList[]
  /** Other people's. */
  saved: PlaceList[]
}

/**
 * Any other role, or none, gives false. This is wider than the filter in `createPlaceListOnce`,
 * which takes owners alone.
 */
export const canEditList = (role: PlaceList['myRole']): boolean => role === 'owner' || role === 'collaborator'

/**
 * A failed request rejects; it is not turned into empty lists, so callers can tell "none" from
 * "not read".
 */
export async function listMyPlaceLists(): Promise<MyPlaceLists> {
  // `Partial` and `undefined` make the code below allow for an answer without one of the fields,
  // or for no answer body at all.
  const answer = await api.get<Partial<MyPlaceLists> | undefined>(path`/me/place-lists`)
  // `{"mine":null}` becomes `{ mine: [], saved: [] }`.
  return { mine: listFrom(answer?.mine), saved: listFrom(answer?.saved) }
}

/**
 * Not marked repeatable, unlike the update below: a second POST could make a second list. It is
 * not exported, so forms come to it through `createPlaceListOnce`.
 */
const createPlaceList = async (list: PlaceListWrite): Promise<PlaceList> =>
  recordFrom(await api.post<{ list: PlaceList }>(path`/me/place-lists`, list), 'list')

/**
 * Repeatable because sending the same fields to the same id twice leaves the list as sending them
 * once does.
 */
export const updatePlaceList = async (id: string, list: PlaceListWrite): Promise<PlaceList> =>
  recordFrom(await api.patch<{ list: PlaceList }>(path`/place-lists/${id}`, list, { repeatable: true }), 'list')

/**
 * Each call makes a new helper from `createFromForm`, which gets the means to create, to look up
 * what exists and to update.
 */
export const createPlaceListOnce = () =>
  createFromForm({
    create: createPlaceList,
    // A list the user has just created has them as owner, so one where they merely collaborate is
    // kept out of the lookup.
    list: async () => (await listMyPlaceLists()).mine.filter(({ myRole }) => myRole === 'owner'),
    update: updatePlaceList,
  })

export const deletePlaceList = (id: string): Promise<void> => deleteRecord(path`/place-lists/${id}`)

/**
 * The list and its items come from one request, so they belong to the same answer.
 */
export async function getPlaceList(id: string): Promise<{ list: PlaceList; items: PlaceListItem[] }> {
  const answer = await api.get<{ list: PlaceList; items: PlaceListItem[] }>(path`/place-lists/${id}`)
  return { list: recordFrom(answer, 'list'), items: listFrom(answer, 'items') }
}

/** Subscribes to somebody else's list. */
export const savePlaceList = (id: string): Promise<void> =>
  api.post(path`/place-lists/${id}/save`, {}, { repeatable: true })

/**
 * Leaves the list itself alone: it deletes the `/save` under it, where `deletePlaceList` addresses
 * the list.
 */
export const unsavePlaceList = (id: string): Promise<void> =>
  api.delete(path`/place-lists/${id}/save`, { repeatable: true })

// ───────────── What is in a list ─────────────

export const addToList = (
  listId: string,
  { placeId, name, lat, lng }: PlacePoint & { placeId: string },
): Promise<void> =>
  makeSure(api.post(path`/place-lists/${listId}/items`, { placeId, name, lat, lng }), async () =>
    (await listsForPlace(placeId)).items.some(({ id, contains }) => id === listId && contains),
  )

/** null clears the note. */
export const setItemNote = (listId: string, itemId: string, note: string | null): Promise<void> =>
  api.patch(path`/place-lists/${listId}/items/${itemId}`, { note }, { repeatable: true })

/**
 * Takes the id of the item, as `setItemNote` does, not the `placeId` given to `addToList`, which
 * returns no id.
 */
export const removeFromList = (listId: string, itemId: string): Promise<void> =>
  deleteRecord(path`/place-lists/${listId}/items/${itemId}`)

// ───────────── Who fills it ─────────────

export const listCollaborators = async (id: string): Promise<PersonBasics[]> =>
  listFrom(await api.get<{ collaborators: PersonBasics[] }>(path`/place-lists/${id}/collaborators`), 'collaborators')

/**
 * The user goes in the body here, but in the path when removed.
 */
export const addCollaborator = (id: string, userId: string): Promise<void> =>
  api.post(path`/place-lists/${id}/collaborators`, { userId }, { repeatable: true })

export const removeCollaborator = (id: string, userId: string): Promise<void> =>
  api.delete(path`/place-lists/${id}/collaborators/${userId}`, { repeatable: true })

// ───────────── Seen from a place ─────────────

/** The user's lists, each with whether it holds the place, and the visited mark. */
export const listsForPlace = async (placeId: string): Promise<PlaceMarks> =>
  withLists(await api.get<PlaceMarks>(path`/places/${placeId}/lists`), 'items')

/**
 * The point is required both ways but sent only when marking. Picking the three fields keeps
 * others of a wider object, such as a rating, out of the body.
 */
export const setVisited = (placeId: string, visited: boolean, { name, lat, lng }: PlacePoint): Promise<void> =>
  visited
    ? api.put(path`/places/${placeId}/visited`, { name, lat, lng }, { repeatable: true })
    : api.delete(path`/places/${placeId}/visited`, { repeatable: true })
