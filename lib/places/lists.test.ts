/*
 * Runs the readers and the visited mark against faked requests: answers are queued before a call,
 * and what went out is compared afterwards.
 */
import { fakeRequests } from '@/test/fakeRequests'

import { listMyPlaces } from './mine'
import { listMyPlaceLists, listsForPlace, setVisited } from './lists'

let requests: ReturnType<typeof fakeRequests>
// A new fake for each test, so `sent` holds no calls of an earlier one.
beforeEach(() => (requests = fakeRequests()))

test.each<[string, () => Promise<unknown>]>([
  ['own places', listMyPlaces],
  ['lists', listMyPlaceLists],
  ['the lists of a place', () => listsForPlace('7')],
])('%s that cannot be read are not taken for none', async (_name, read) => {
  // An empty list here would tell the user that nothing is saved, so the error has to reach the
  // caller.
  requests.next({ status: 500 })
  await expect(read()).rejects.toMatchObject({ status: 500 })
})

test('null in place of the lists reads as none', async () => {
  // `saved` is missing altogether here and reads as none, too.
  requests.next({ status: 200, text: '{"mine":null}' })
  expect(await listMyPlaceLists()).toEqual({ mine: [], saved: [] })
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
