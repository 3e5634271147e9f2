import '@/test/liveSocket'

import { act, renderHook, waitFor } from '@testing-library/react-native'

import { AuthProvider } from '@/lib/account/session'
import { setLocationChoice } from '@/lib/geo/locationChoice'
import { wipeLocalData } from '@/lib/storage/cache'
import { useTestService } from '@/test/service'

import { useFeed } from './useFeed'

const service = useTestService()

test.each([
  ['did not come is asked for again, though the user stays at the end of the list', 503, 3, false],
  ['was refused is not: the answer would be the same', 400, 2, true],
])('a page that %s', async (_what, status, loads, lacksPage) => {
  await wipeLocalData()
  await service.signInAs('masha')
  await setLocationChoice('manual')
  service.addMeetings(20)
  const { result } = renderHook(useFeed, { wrapper: AuthProvider })
  await waitFor(() => expect(result.current.activities).toHaveLength(20))
  jest.useFakeTimers({ advanceTimers: true })
  service.refuse('GET /activities', { status, times: 1 })
  await act(() => result.current.loadMore())
  expect(result.current.activities).toHaveLength(20)
  await act(() => jest.advanceTimersByTimeAsync(10_000))
  await waitFor(() => expect(result.current.loadingMore).toBe(false))
  expect(service.requests().filter(({ path }) => path.startsWith('/activities?'))).toHaveLength(loads)
  expect(result.current.lacksPage).toBe(lacksPage)
})
