/*
 * Runs the circle calls against scripted answers: a test queues replies in the order in which the
 * requests will ask for them, then checks what the call gives. The fake is renewed before each
 * test. A request to join may use up two replies, one for the request and one for the look at the
 * circle after it.
 */
import { fakeRequests } from '@/test/fakeRequests'

import { askToJoinCircle, loadCircle, searchPeople } from './circle'

let requests: ReturnType<typeof fakeRequests>
beforeEach(() => (requests = fakeRequests()))

test.each([
  ['{"link":{"status":"accepted"}}', 'linked'],
  ['{"link":{"status":"declined"}}', 'declined'],
  ['{"link":{"status":"pending"}}', 'outgoing'],
  ['{}', 'outgoing'],
  ['', 'outgoing'],
])('a request answered with %j leaves the person %s', async (text, state) => {
  requests.next({ status: 200, text })
  expect(await askToJoinCircle('7')).toBe(state)
})

test.each([
  ['{"linked":[{"id":"7"}]}', 'linked'],
  ['{"linked":[{"id":"1"}],"outgoing":[{"id":"request","user":{"id":"7"}}]}', 'outgoing'],
])('a request whose answer got lost is looked for in %s', async (text, state) => {
  // The first answer breaks off, so the second serves the lookup. In the last row 'request' is the
  // entry's own id; the match comes from the 7 inside its user.
  requests.next({ breaks: 'after headers' }, { status: 200, text })
  expect(await askToJoinCircle('7')).toBe(state)
})

test('a request that never arrived fails', async () => {
  // The circle that is looked up names nobody, so the first failure comes through.
  requests.next({ status: 503 }, { status: 200, text: '{}' })
  await expect(askToJoinCircle('7')).rejects.toMatchObject({ status: 503 })
})

test.each(['[{"id":"1"}]', '{"users":[{"id":"1"}]}', '{"items":[{"id":"1"}]}'])(
  'people are found in %s',
  async text => {
    requests.next({ status: 200, text })
    expect(await searchPeople('а')).toEqual([{ id: '1' }])
  },
)

test('a list that the service left out is empty', async () => {
  requests.next({ status: 200, text: '{"linked":[{"id":"1"}]}' })
  expect(await loadCircle()).toEqual({ linked: [{ id: '1' }], met: [], incoming: [], outgoing: [] })
})
