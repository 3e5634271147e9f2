import { fakeRequests } from '@/test/fakeRequests'

import { listMyPlaces } from './mine'
import { listMyPlaceLists, listsForPlace, setVisited } from './lists'

let requests: ReturnType<typeof fakeRequests>
beforeEach(() => (requests = fakeRequests()))

test.each<[string, (options?: { strict: boolean }) => Promise<unknown>, unknown]>([
  ['own places', listMyPlaces, []],
  ['lists', listMyPlaceLists, { mine: [], saved: [] }],
  ['the lists of a place', options => listsForPlace('7', options), { items: [], visited: false }],
])('%s that cannot be read are empty, unless the screen wants to know', async (_name, read, empty) => {
  requests.next({ status: 500 }, { status: 500 })
  expect(await read()).toEqual(empty)
  await expect(read({ strict: true })).rejects.toMatchObject({ status: 500 })
})

test('null in place of the lists reads as none', async () => {
  requests.next({ status: 200, text: '{"mine":null}' })
  expect(await listMyPlaceLists({ strict: true })).toEqual({ mine: [], saved: [] })
})

test('marks any place as visited with its name and point, and takes that back', async () => {
  const place = { id: 'a/b+c', name: 'Кафе', lat: 0, lng: 1, rating: 5 }
  await setVisited(place.id, true, place)
  await setVisited(place.id, false, place)
  expect(requests.sent).toMatchObject([
    {
      method: 'PUT',
      url: expect.stringMatching('/places/a%2Fb%2Bc/visited$'),
      body: '{"name":"Кафе","lat":0,"lng":1}',
    },
    { method: 'DELETE', body: undefined },
  ])
})
