import '@/test/liveSocket'

import { act, renderHook, waitFor } from '@testing-library/react-native'

import { AuthProvider } from '@/lib/account/session'
import { setLocationChoice } from '@/lib/geo/locationChoice'
import { wipeLocalData } from '@/lib/storage/cache'
import { useTestService } from '@/test/service'

import { useFeed } from './useFeed'

const service = useTestService()

test('a page that did not come is asked for again, though the user stays at the end of the list', async () => {
  await wipeLocalData()
  await service.signInAs('masha')
  await setLocationChoice('manual')
  service.addMeetings(20)
  const { result } = renderHook(useFeed, { wrapper: AuthProvider })
  await waitFor(() => expect(result.current.activities).toHaveLength(20))
  jest.useFakeTimers({ advanceTimers: true })
  service.refuse('GET /activities', { status: 503, times: 1 })
  await act(() => result.current.loadMore())
  expect(result.current.activities).toHaveLength(20)
  await act(() => jest.advanceTimersByTimeAsync(10_000))
  await waitFor(() => expect(result.current.activities.length).toBeGreaterThan(20))
})
