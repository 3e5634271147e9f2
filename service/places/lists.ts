/** Lists of places as a viewer sees them, and who may do what with one. */
import type { PlaceList, PlaceListItem } from '@/lib/records'

import { forbidden, found } from '../core/refusals'
import { basicsOf } from '../people/rules'
import type { World } from '../world'
import type { StoredPlaceList } from './records'

/**
 * Tested from the strongest role to the weakest, so an owner who also saved the list is still
 * 'owner', and a collaborator who saved it is 'collaborator'.
 */
export function roleIn({ ownerId, collaborators, savedBy }: StoredPlaceList, userId: string): PlaceList['myRole'] {
  if (ownerId === userId) return 'owner'
  if (collaborators.has(userId)) return 'collaborator'
  return savedBy.has(userId) ? 'subscriber' : undefined
}

export const writesIn = ({ ownerId, collaborators }: StoredPlaceList, userId: string): boolean =>
  ownerId === userId || collaborators.has(userId)

/** A private list is not there for strangers. */
export function seenList(world: World, id: string, viewerId: string): StoredPlaceList {
  // The id is lower-cased before the lookup, so lists must be stored under lower-case keys.
  const list = world.placeLists.get(id.toLowerCase())
  // Having saved a list does not count here: once it turns private, its subscribers get the same
  // "not found" as strangers.
  const isOpen = list && (list.visibility === 'link' || writesIn(list, viewerId))
  return found(isOpen ? list : undefined, 'Список не найден или он закрыт')
}

export function writableList(world: World, id: string, viewerId: string): StoredPlaceList {
  const list = seenList(world, id, viewerId)
  // Whoever gets this far may already see the list, so "forbidden" reveals nothing new. A stranger
  // to a private list was refused by seenList as not found.
  if (!writesIn(list, viewerId)) throw forbidden('Это могут только авторы списка')
  return list
}

export function ownList(world: World, id: string, viewerId: string): StoredPlaceList {
  const list = seenList(world, id, viewerId)
  // Stricter than writableList: collaborators stop here too.
  if (list.ownerId !== viewerId) throw forbidden('Это может только владелец списка')
  return list
}

export function listFor(world: World, list: StoredPlaceList, viewerId: string): PlaceList {
  const { id, name, description, coverUrl, visibility } = list
  return {
    ...{ id, name, description, coverUrl, visibility },
    myRole: roleIn(list, viewerId),
    owner: basicsOf(world, list.ownerId),
    itemCount: list.items.length,
  }
}

export const itemsFor = (world: World, { items }: StoredPlaceList, viewerId: string): PlaceListItem[] =>
  items.map(({ id, note, placeKey }) => {
    // The `!` needs notes to exist for the key of each item, so notes must be begun before an item
    // is added.
    const { id: entryId, placeId, name, lat, lng, visitedBy } = world.placeNotes.get(placeKey)!
    // 'Москва, Лесная улица, 20' gives 'Москва'. A key that is not in world.places, such as a
    // meeting's id, gives no city.
    const city = world.places.get(placeKey)?.address?.split(',')[0]
    return { id, note, visited: visitedBy.has(viewerId), place: { id: entryId, placeId, name, lat, lng, city } }
  })
