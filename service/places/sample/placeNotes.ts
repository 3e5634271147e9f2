/** Which places people of the sample world marked with an interest. */
import { idFor } from '../../core/ids'
import { personId, type PersonKey } from '../../people/sample'
import type { World } from '../../world'
import { type PlaceKey, placePoint } from './places'

const TAGS: Partial<Record<PlaceKey, Record<string, PersonKey[]>>> = {
  cherny: { кофе: ['masha', 'anya', 'polina', 'dima'], книги: ['sonya'] },
  doubleby: { кофе: ['dasha', 'lev'], дела: ['alina'] },
  chai: { настолки: ['masha', 'ilya', 'katya', 'oleg', 'artem'] },
  nekrasovka: { книги: ['vera', 'masha', 'sonya'], дела: ['grisha'] },
  gorky: { бег: ['timur', 'misha', 'sergey'], прогулки: ['olya'] },
  neskuchny: { прогулки: ['anya', 'nastya', 'vera'], фото: ['nastya'] },
  zaryadye: { фото: ['anya', 'kostya'], прогулки: ['masha'] },
  danilovsky: { еда: ['lena', 'yulia', 'sergey'] },
  oktyabr: { кино: ['nikita', 'lev', 'zhenya'] },
}

export function addPlaceNotes(world: World): void {
  for (const [key, tags] of Object.entries(TAGS) as [PlaceKey, Record<string, PersonKey[]>][]) {
    const { place: name, placeId, lat, lng } = placePoint(key)
    world.placeNotes.set(placeId, {
      id: idFor(`notes ${key}`).slice(0, 8),
      ...{ placeId, name, lat, lng },
      tags: new Map(Object.entries(tags).map(([tag, people]) => [tag, new Set(people.map(personId))])),
      visitedBy: new Set(),
    })
  }
}
