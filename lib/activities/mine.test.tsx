/*
 * Runs the user's own meetings against a test service, from the paged list through the readings
 * that all screens share to what is stored on the device. Masha signs in before each test, and
 * live updates are followed until it ends. Many tests count the requests for the list, which tells
 * a reused answer from a new question; the count covers both screens and direct calls, since they
 * share one last answer.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native'

import { activityOf } from '@/test/activity'
import { setAppState } from '@/test/comings'
import { openLive, reconnectLive } from '@/test/liveSocket'
import { Phone } from '@/test/Phone'
import { meetingId, useTestService } from '@/test/service'
import { wipeDevice } from '../account/deviceWipe'
import { delay } from '../async/waiting'
import { api, path } from '../client/api'
import { noteNews } from '../client/changes'
import { followOthers } from '../client/liveUpdates'
import { MINUTE_MS } from '../durations'
import type { Activity } from '../records'
import { cacheGet } from '../storage/cache'
import { changeMembership } from './membership'
import { listMyActivities, listMyNext, MINE_KEY, myNext, useMyNext } from './mine'
import { useChangedActivities } from './useChangedActivities'

const service = useTestService()
const id = meetingId('sketch')
const asked = () => service.requests().filter(({ path }) => path === '/me/activities')

const useScreen = () => {
  useChangedActivities()
  return useMyNext()
}

let stopFollowing: () => void
beforeEach(async () => {
  await service.signInAs('masha')
  stopFollowing = followOthers()
})
afterEach(() => stopFollowing())

/**
 * `meanwhile` runs while the app is in the background, so a test can let the connection change
 * before the user returns.
 */
const comeBack = (meanwhile = () => {}) =>
  act(async () => {
    setAppState('background')
    meanwhile()
    setAppState('active')
  })

test('reads page after page, until one brings nothing new', async () => {
  const [one, two] = [activityOf({ id: 'one' }), activityOf({ id: 'two' })]
  const get = jest.spyOn(api, 'get')
  // The second page adds only `two`. The third adds nothing and ends the loop, though it still
  // names a cursor; otherwise a service that repeats its cursor would be asked forever.
  for (const items of [[one], [one, two], [two]]) get.mockResolvedValueOnce({ items, nextCursor: 'more' })
  expect(await listMyActivities('host')).toEqual([one, two])
  expect(get.mock.calls.map(([target]) => target)).toEqual([
    '/me/activities?role=host',
    ...Array(2).fill('/me/activities?role=host&cursor=more'),
  ])
})

test('after a broken connection one call tells all screens what the user has joined and left elsewhere', async () => {
  await service.act('masha', `POST /activities/${id}/join`)
  const screens = [1, 2].map(() => renderHook(useScreen, { wrapper: Phone }).result)
  const shows = (isShown: boolean) => () =>
    expect(screens.map(({ current }) => current.data.some(activity => activity.id === id))).toEqual([isShown, isShown])
  await waitFor(shows(true))
  await comeBack()
  openLive()
  await service.act('masha', `POST /activities/${id}/leave`)
  reconnectLive()
  await waitFor(shows(false))
  // One request for the first load and one after the break: both screens wait for the same answer
  // each time.
  expect(asked()).toHaveLength(2)
})

test('what the user has joined on another device, of which nobody tells, is there ten minutes later', async () => {
  const { result } = renderHook(useMyNext, { wrapper: Phone })
  await waitFor(() => expect(result.current.state).toBe('ready'))
  await service.act('masha', `POST /activities/${id}/join`)
  const now = jest.spyOn(Date, 'now')
  const comeBackAfter = async (ms: number, meanwhile?: () => void) => {
    // From the second call on, `Date.now()` is already the mocked clock, so the steps add up: 8,
    // 9, then 10 minutes, where the answer reaches `GOOD_FOR_MS` and is asked for anew.
    now.mockReturnValue(Date.now() + ms)
    await comeBack(meanwhile)
    openLive()
    // Leaves time for a needless request to go out; without it the count below could pass too
    // early.
    await act(() => delay(20))
  }
  await comeBackAfter(8 * MINUTE_MS)
  await comeBackAfter(MINUTE_MS, reconnectLive)
  expect(asked()).toHaveLength(1)
  await comeBackAfter(MINUTE_MS)
  await waitFor(() => expect(result.current.data).toContainEqual(expect.objectContaining({ id })))
  expect(asked()).toHaveLength(2)
  now.mockRestore()
})

test('what the user has left from a list, or joined, is known after a restart without a network', async () => {
  const left = meetingId('pasta')
  await service.signInAs('katya')
  renderHook(useScreen, { wrapper: Phone })
  const storedIds = async () => (await cacheGet<Activity[]>(MINE_KEY))?.map(activity => activity.id)
  // The meeting must be stored before it is left, or its absence at the end would prove nothing.
  // Storing runs on a timer after the readings change, hence the waiting.
  await waitFor(async () => expect(await storedIds()).toContain(left))
  await act(() => changeMembership(left, 'leave'))
  await act(() => api.post(path`/activities/${id}/join`))
  await waitFor(async () => expect(await storedIds()).toContain(id))
  await waitFor(async () => expect(await storedIds()).not.toContain(left))
})

test('a meeting that was cancelled meanwhile is none of those to come, though no list has read it', async () => {
  const first = (await listMyNext()).at(-1)
  await service.act(first!.host.id, `POST /activities/${first!.id}/cancel`, { reason: 'Дождь' })
  // The news names this one meeting, so `listMyNext` reads it alone and keeps the last list: the
  // count below stays at one.
  noteNews({ activityId: first!.id })
  expect(await listMyNext()).not.toContainEqual(expect.objectContaining({ id: first!.id }))
  expect(asked()).toHaveLength(1)
})

test('a sign-out leaves none of the user’s meetings on the device', async () => {
  await listMyNext()
  await waitFor(async () => expect(await cacheGet(MINE_KEY)).not.toBeNull())
  await wipeDevice()
  // Long enough for a store that was still on its timer to write the meetings back, had the wipe
  // not cleared it.
  await delay(50)
  expect(await cacheGet(MINE_KEY)).toBeNull()
})

test('an answer that comes after a sign-out shows the next user nothing', async () => {
  // Holds only the first request, so the next user's own question is answered at once.
  const release = service.hold('GET /me/activities', { times: 1 })
  const late = listMyNext()
  await waitFor(() => expect(asked()).toHaveLength(1))
  await wipeDevice()
  await service.signInAs('roma@example.com')
  release()
  await late
  // The late answer belongs to a session that is over, so `readMine` drops it before noting
  // anything. The wipe also forgot the last question, which is why the next call asks a second
  // time.
  expect(myNext()).toEqual([])
  await listMyNext()
  expect(asked()).toHaveLength(2)
})
