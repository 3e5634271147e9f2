/** Homes and workshops where people of the sample world hold their meetings. */
import { idFor } from '../../core/ids'
import { personId } from '../../people/sample'
import type { World } from '../../world'

/**
 * Tests build the same id from the same key.
 */
export const myPlaceId = (key: string): string => idFor(`own place ${key}`)

export function addMyPlaces(world: World): void {
  // The map key and the record's `id` must agree, since routes look a place up by the id they gave
  // out. Катя is an organizer here, yet deleting remains the owner's.
  world.myPlaces.set(myPlaceId('home'), {
    id: myPlaceId('home'),
    ownerId: personId('masha'),
    helpers: new Map([[personId('katya'), 'organizer']]),
    name: 'У Маши дома',
    lat: 55.7581,
    lng: 37.6534,
    address: 'Москва, улица Воронцово Поле, 9',
    description: 'Большой стол, проектор и кот Бублик',
    entrance: '2',
    floor: '4',
    apartment: '27',
    intercom: '27',
    photos: ['/uploads/scene-table.png'],
  })
}
