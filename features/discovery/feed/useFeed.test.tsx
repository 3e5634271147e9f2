import '@/test/liveSocket'

import { act, renderHook, waitFor } from '@testing-library/react-native'

import { AuthProvider } from '@/lib/account/session'
import { noteGap } from '@/lib/client/changes'
import { DAY_MS } from '@/lib/durations'
import { setLocationChoice } from '@/lib/geo/locationChoice'
import { wipeLocalData } from '@/lib/storage/cache'
import { useTestService } from '@/test/service'

import { useFeed } from './useFeed'

const service = useTestService()

beforeEach(async () => {
  await wipeLocalData()
  await service.signInAs('masha')
  await setLocationChoice('manual')
})

test('a meeting that the user has published on another phone joins the week', async () => {
  const { result } = renderHook(useFeed, { wrapper: AuthProvider })
  await waitFor(() => expect(result.current.loading).toBe(false))
  const startsAt = new Date(Date.now() + DAY_MS).toISOString()
  await service.act('masha', 'POST /activities', {
    ...{ type: 'coffee', title: 'Утренний кофе', description: null, place: 'Даблби', lat: 55.76, lng: 37.62 },
    ...{ secret: null, startsAt, endsAt: null, capacity: 4, visibility: 'inviteOnly', requiresApproval: false },
    ...{ trackingEnabled: false, interestTags: [], communityId: null },
  })
  act(noteGap)
  await waitFor(() => expect(result.current.activities.map(({ title }) => title)).toContain('Утренний кофе'))
})

test.each([
  ['did not come is asked for again, though the user stays at the end of the list', 503, 3, false],
  ['was refused is not: the answer would be the same', 400, 2, true],
])('a page that %s', async (_what, status, loads, lacksPage) => {
  service.addMeetings(20)
  const { result } = renderHook(useFeed, { wrapper: AuthProvider })
  await waitFor(() => expect(result.current.loading).toBe(false))
  const { activities } = result.current
  jest.useFakeTimers({ advanceTimers: true })
  service.refuse('GET /activities', { status, times: 1 })
  await act(() => result.current.loadMore())
  expect(result.current.activities).toEqual(activities)
  await act(() => jest.advanceTimersByTimeAsync(10_000))
  await waitFor(() => expect(result.current.loadingMore).toBe(false))
  expect(service.requests().filter(({ path }) => path.startsWith('/activities?'))).toHaveLength(loads)
  expect(result.current.lacksPage).toBe(lacksPage)
})
