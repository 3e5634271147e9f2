/** Lists of the sample world: Маша's own, one that she writes in, one that she saved, and one that she doesn't know. */
import type { PlaceListWrite } from '@/lib/records'

import { idFor } from '../../core/ids'
import { personId, type PersonKey } from '../../people/sample'
import type { World } from '../../world'
import { sampleNotes } from './placeNotes'
import { placeId, type PlaceKey } from './places'

/**
 * Only the name, owner and places are required; addPlaceLists fills in the rest.
 */
interface SampleList extends Partial<PlaceListWrite> {
  name: string
  owner: PersonKey
  collaborators?: PersonKey[]
  savedBy?: PersonKey[]
  /** Each with its note. */
  places: Partial<Record<PlaceKey, string | null>>
}

/**
 * `satisfies` checks the rows but keeps their exact keys, which placeListId needs for its
 * parameter. Lists without a visibility, such as `someday`, become private.
 */
const LISTS = {
  coffee: {
    name: 'Кофе в центре',
    description: 'Где можно сесть вчетвером и слышать друг друга.',
    coverUrl: '/uploads/scene-coffee.png',
    visibility: 'link',
    owner: 'masha',
    collaborators: ['anya'],
    savedBy: ['dima'],
    places: { cherny: 'Фильтр и стол у окна', doubleby: null, kofemania: 'Сырники, если не жалко денег' },
  },
  someday: { name: 'Когда-нибудь', owner: 'masha', places: { pleshcheyevo: 'В мае, с палаткой', kazan: null } },
  games: { name: 'Где поиграть', owner: 'ilya', collaborators: ['masha'], places: { chai: 'Дальняя комната' } },
  walks: {
    name: 'Гулять весь день',
    coverUrl: '/uploads/scene-park.png',
    visibility: 'link',
    owner: 'anya',
    savedBy: ['masha'],
    places: { neskuchny: 'Спуститься к воде', zaryadye: null, chistye: null, sokolniki: null, bitsa: null },
  },
  books: { name: 'Читать вне дома', visibility: 'link', owner: 'vera', places: { nekrasovka: null, inostranka: null } },
} satisfies Record<string, SampleList>

/**
 * Made from the key alone, so tests can name a list without reading the world; renaming a key
 * changes the id.
 */
export const placeListId = (key: keyof typeof LISTS): string => idFor(`list ${key}`)

/**
 * Places must be added first, because sampleNotes expects to find them in the world.
 */
export function addPlaceLists(world: World): void {
  for (const [key, sample] of Object.entries(LISTS) as [keyof typeof LISTS, SampleList][]) {
    // Those who take part are split off here, as they are stored as ids; `written` keeps just the
    // list's own fields.
    const { owner, collaborators = [], savedBy = [], places, ...written } = sample
    const id = placeListId(key)
    const items = (Object.entries(places) as [PlaceKey, string | null][]).map(([place, note]) => {
      // itemsFor reads notes without checking that they exist, so they are begun for each place
      // put on a list.
      sampleNotes(world, place)
      return { id: idFor(`list ${key} ${place}`), placeKey: placeId(place), note }
    })
    // Defaults come before `written`, so a row overrides them: `walks` keeps its cover and 'link'
    // but has a null description, while `someday` takes all three defaults.
    world.placeLists.set(id, {
      ...{ id, description: null, coverUrl: null, visibility: 'private', ...written, items },
      ownerId: personId(owner),
      collaborators: new Set(collaborators.map(personId)),
      savedBy: new Set(savedBy.map(personId)),
    })
  }
}
