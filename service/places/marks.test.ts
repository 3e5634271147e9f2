/*
 * Calls the place endpoints as people of the sample world and checks what each of them gets. Two
 * tables cover refusals and search; two longer tests follow a place through its several ids and a
 * list that turns private. Expectations lean on the sample data, so a change to who owns, saved or
 * visited something there can break them.
 */
import type { Page, Place, PlaceHistory, PlaceListItem, PlaceMarks } from '@/lib/records'

import { meetingId } from '../activities/sample/meetings'
import { useService } from '../testing'
import { placeListId } from './sample/lists'
import { myPlaceId } from './sample/myPlaces'
import { placeId } from './sample/places'

const service = useService()

const POINT = { name: 'Двор', lat: 55.75, lng: 37.6 }

// 404 is for a list the person may not know of, 403 for what they can see but not do, or a place
// that is not theirs.
test.each([
  ['lev', `GET /place-lists/${placeListId('someday')}`, undefined, 404],
  ['anya', `DELETE /place-lists/${placeListId('coffee')}`, undefined, 403],
  ['dima', `POST /place-lists/${placeListId('coffee')}/items`, { placeId: 'x', ...POINT }, 403],
  ['lev', `GET /me/places/${myPlaceId('home')}/helpers`, undefined, 403],
  ['katya', `DELETE /me/places/${myPlaceId('home')}`, undefined, 403],
  ['masha', `POST /places/${placeId('bitsa')}/reviews`, { text: 'Лес' }, 403],
] as const)('%s is refused %s', (who, call, body, status) =>
  expect(service.act(who, call, body)).rejects.toMatchObject({ status }),
)

// «У» is dropped as a single letter. Депо has «кафе» in its category and 20 in its address, two
// hits, which puts it above cafés with one.
test.each([
  ['У Маши', undefined],
  ['Кафе 20', 'Депо'],
])('a search for «%s» finds %s: a house number counts as a word, a letter doesn’t', async (q, name) => {
  const { items } = await service.act<Page<Place>>('masha', `GET /places/search?q=${encodeURIComponent(q)}`)
  expect(items[0]?.name).toBe(name)
})

test("a place that came under a meeting's id is found again under its entry's", async () => {
  const list = `/place-lists/${placeListId('someday')}` as const
  // The meeting's id becomes the key of the notes, while the entry shows the short id made from
  // it.
  await service.act('masha', `POST ${list}/items`, { placeId: meetingId('obed'), ...POINT })
  const { items } = await service.act<{ items: PlaceListItem[] }>('masha', `GET ${list}`)
  const { id } = items.at(-1)!.place

  const marks = await service.act<PlaceMarks>('masha', `GET /places/${id}/lists`)
  expect(marks.items.filter(({ contains }) => contains)).toHaveLength(1)
  // The second review takes the place of the first, so one is left below, read back under the
  // meeting's id.
  for (const text of ['Первый', 'Второй']) await service.act('yulia', `POST /places/${id}/reviews`, { text })
  const { reviews } = await service.act<PlaceHistory>('masha', `GET /places/${meetingId('obed')}/history`)
  expect(reviews.map(({ text }) => text)).toEqual(['Второй'])
})

test('a list made private leaves those who saved it', async () => {
  const write = { name: 'Гулять', description: null, coverUrl: null, visibility: 'private' }
  await service.act('anya', `PATCH /place-lists/${placeListId('walks')}`, write)
  expect(await service.act('masha', 'GET /me/place-lists')).toMatchObject({ saved: [] })
})
