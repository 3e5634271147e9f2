/** What people of the sample world said of places: interests, visits and reviews. */
import { idFor } from '../../core/ids'
import { personId, type PersonKey } from '../../people/sample'
import type { World } from '../../world'
import { notesAt } from '../marks'
import { placeId, type PlaceKey } from './places'

/**
 * Tags go into the notes as written here, without tagOf, so they must already have the form it
 * gives, or the route that removes an interest won't match them.
 */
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

/**
 * Marked for Маша alone. These are marks of having been there, not check-ins, so they don't count
 * in a place's history.
 */
const VISITED: PlaceKey[] = ['cherny', 'chai', 'depo']

type ReviewRow = [place: PlaceKey, author: PersonKey, text: string, useful: PersonKey[], useless?: PersonKey[]]

/**
 * No author votes on their own review, just as the vote route refuses it.
 */
const REVIEWS: ReviewRow[] = [
  ['cherny', 'anya', 'Лучший фильтр в округе. Большой стол у окна утром почти всегда свободен.', ['dima', 'polina']],
  ['cherny', 'dima', 'Кофе отличный, но в выходные шумно: компанией больше шести лучше в будни.', ['anya'], ['lev']],
  ['chai', 'ilya', 'Игр целый шкаф, правила объясняют. Дальнюю комнату можно занять заранее.', ['masha', 'katya']],
  ['depo', 'masha', 'Каждый найдёт своё. Стол на шестерых проще поймать до часа дня.', ['yulia']],
]

export function sampleNotes(world: World, key: PlaceKey) {
  // The `!` relies on addPlaces having run on this world.
  const place = world.places.get(placeId(key))!
  // The notes end up under the place's own id, the same key that the reviews below and the list
  // items use.
  return notesAt(world, place.id, place)
}

export function addPlaceNotes(world: World): void {
  for (const [key, tags] of Object.entries(TAGS) as [PlaceKey, Record<string, PersonKey[]>][]) {
    const marks = Object.entries(tags).map(([tag, people]) => [tag, new Set(people.map(personId))] as const)
    // Replaces the whole map of tags, so tags put there earlier would be lost; visits stay as they
    // are.
    sampleNotes(world, key).tags = new Map(marks)
  }
  for (const key of VISITED) sampleNotes(world, key).visitedBy.add(personId('masha'))
  for (const [place, author, text, useful, useless = []] of REVIEWS) {
    // One id per place and author, which keeps to one review each. A second row with the same pair
    // would overwrite the first.
    const id = idFor(`review ${place} ${author}`)
    const votesOf = (people: PersonKey[], value: number) => people.map(who => [personId(who), value] as const)
    // The review of `cherny` by `dima` gets 1 from `anya` and -1 from `lev`, so it shows one up
    // and one down. Somebody named in both lists would count as -1, because the later pair wins.
    const votes = new Map([...votesOf(useful, 1), ...votesOf(useless, -1)])
    world.placeReviews.set(id, { id, placeKey: placeId(place), authorId: personId(author), text, votes })
  }
}
