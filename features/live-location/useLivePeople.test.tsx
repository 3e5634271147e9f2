/*
 * Runs the hook that gathers people from several meetings, and the marker that draws one of them,
 * against a test service. A test signs in, renders, and then brings about the next poll by sending
 * the app to the background and back. Requests are counted by their path, which shows what was
 * asked again and what was kept.
 */
import { act, render, renderHook, screen, waitFor } from '@testing-library/react-native'

import { MINUTE_MS } from '@/lib/durations'
import { activityOf } from '@/test/activity'
import { setAppState } from '@/test/comings'
import { meetingId, personId, useTestService } from '@/test/service'

import { LiveMarker } from './LiveMarker'
import { isStale, LIVE_POLL_MS } from './positions'
import { useLivePeople } from './useLivePeople'

const service = useTestService()

const anya = { ...activityOf().host, id: personId('anya'), name: 'Анна Белова' }
const WALK = { id: meetingId('sad'), title: 'Прогулка', host: anya }
const TRIP = { id: meetingId('kazan'), title: 'Казань', host: anya }

afterEach(() => jest.restoreAllMocks())

/**
 * Counts over the whole test and all meetings, so an expected number includes the requests of
 * earlier steps.
 */
const asked = (part: string) => service.requests().filter(({ path }) => path.includes(part)).length

test('asks for each meeting once, keeps its people over a failure until they fade, and rests in the background', async () => {
  await service.signInAs('masha')
  const { result, rerender } = renderHook((meetings: (typeof WALK)[]) => useLivePeople(meetings), {
    initialProps: [WALK, TRIP, WALK],
  })
  const names = () => result.current.map(({ user, activityTitle }) => `${user?.name.split(' ')[0]}, ${activityTitle}`)
  await waitFor(() => expect(names()).toEqual(['Анна, Прогулка', 'Ольга, Прогулка']))

  // The same two ids in another order: the hook keeps its list, so this alone starts no requests.
  rerender([TRIP, WALK])
  act(() => setAppState('background'))
  service.refuse('GET /activities/*/location/positions', { status: 503 })
  act(() => setAppState('active'))
  // Two meetings asked at first and again on the return make four. The members stay at two
  // requests, one for each meeting.
  await waitFor(() => expect(asked('/positions')).toBe(4))
  expect([names().length, asked('/members')]).toEqual([2, 2])

  // The real clock is taken out first; a mock that called `Date.now` would call itself. The kept
  // positions are then ten minutes older.
  const { now } = Date
  jest.spyOn(Date, 'now').mockImplementation(() => now() + 10 * MINUTE_MS)
  act(() => setAppState('background'))
  act(() => setAppState('active'))
  await waitFor(() => expect(result.current.map(isStale)).toEqual([true, true]))
})

test('names the host without the meeting’s members, and the others also where those could not be loaded at first', async () => {
  await service.signInAs('masha')
  service.refuse('GET /activities/*/members', { status: 503, times: 1 })
  // Set before rendering, so that the wait for another try runs on the fake clock. The host is
  // named meanwhile from the meeting itself.
  jest.useFakeTimers({ advanceTimers: true })
  const { result } = renderHook(() => useLivePeople([WALK]))
  const names = () => result.current.map(({ user }) => user?.name)
  await waitFor(() => expect(names()).toEqual(['Анна Белова', undefined]))
  await act(() => jest.advanceTimersByTimeAsync(10_000))
  await waitFor(() => expect(names()).toEqual(['Анна Белова', 'Ольга Новикова']))
  jest.useRealTimers()
})

test('shows nobody any more once the meeting shares no positions', async () => {
  await service.signInAs('masha')
  const { result } = renderHook(() => useLivePeople([WALK]))
  await waitFor(() => expect(result.current).toHaveLength(2))
  // An empty answer replaces the known people, whereas a failure would have kept them.
  await service.act('anya', `PATCH /activities/${WALK.id}`, { trackingEnabled: false })
  act(() => setAppState('background'))
  act(() => setAppState('active'))
  await waitFor(() => expect(result.current).toEqual([]))
})

test('asks no more on a slow line until it has answered', async () => {
  // Has to be in place before the hook renders, or its interval would go unrecorded.
  const timers = jest.spyOn(globalThis, 'setInterval')
  await service.signInAs('masha')
  const release = service.hold('GET /activities/*/location/positions')
  const { result } = renderHook(() => useLivePeople([WALK]))
  await waitFor(() => expect(asked('/positions')).toBe(1))
  const polls = timers.mock.calls.filter(([, everyMs]) => everyMs === LIVE_POLL_MS)
  // Without an interval found, the loop below would call nothing and the test would prove nothing.
  expect(polls.length).toBeGreaterThan(0)
  for (const [ask] of polls) ask()
  release()
  await waitFor(() => expect(result.current).toHaveLength(2))
  expect(asked('/positions')).toBe(1)
})

// The limit is inclusive: 375 seconds is still drawn in full, 376 is faded.
test.each([
  [375, 1],
  [376, 0.45],
])('a marker of %i seconds has the opacity %d, and is frozen once drawn', async (ageSeconds, opacity) => {
  const person = { userId: 'u', lat: 55, lng: 37, ageSeconds, measured: true, activityId: 'a', activityTitle: 'Сад' }
  render(<LiveMarker person={person} fallbackColor="#101010" onPress={() => {}} />)
  const marker = () => screen.getByLabelText('Участник на карте, встреча «Сад»').props
  expect(marker()).toMatchObject({ opacity, tracksViewChanges: true })
  await waitFor(() => expect(marker().tracksViewChanges).toBe(false))
})
