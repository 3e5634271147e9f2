/*
 * Drives `useInterest` through a stubbed `api.get` that hands out four answers in a fixed order,
 * so each request must meet the answer meant for it. It checks the section opened at first, the
 * merged items, and the exact paths asked for, the failed one among them.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native'

import { api } from '@/lib/client/api'
import type { InterestPage, InterestPlace } from '@/lib/records'

import { useInterest } from './useInterest'

const place = (id: string): InterestPlace => ({ id, name: id, lat: 0, lng: 0, taggedBy: 1, activities: 0 })

/**
 * Only `places` has a count above zero, so the hook has to pass over the empty `activities`.
 */
const PLACES_ONLY: Partial<InterestPage> = {
  counts: { activities: 0, people: 0, places: 3, communities: 0 },
  places: { items: [place('a')], nextCursor: '2' },
}

test('opens on the first section that has something, and asks again for a page that failed', async () => {
  const get = jest
    .spyOn(api, 'get')
    .mockResolvedValueOnce(PLACES_ONLY)
    .mockResolvedValueOnce({ items: [place('a'), place('b')], nextCursor: '3' })
    .mockRejectedValueOnce(new Error('offline'))
    .mockResolvedValueOnce({ items: [place('c')], nextCursor: null })
  // The slash in the tag must travel as `%2F`, or it would split the path. `decodeURI` leaves
  // `%2F` as it is, so the expected paths still show it.
  const { result } = renderHook(() => useInterest('да/нет'))
  await waitFor(() => expect(result.current.section).toBe('places'))

  // Each round asks twice at once, and the second call must be dropped. The rounds bring `b`, the
  // failure, `c`, and then nothing, as the cursor is null.
  for (let time = 0; time < 4; time++)
    await act(() => Promise.all([result.current.loadMore(), result.current.loadMore()]))

  expect(result.current.page.data?.places).toEqual({ items: [place('a'), place('b'), place('c')], nextCursor: null })
  expect(get.mock.calls.map(([path]) => decodeURI(path))).toEqual([
    '/interests/да%2Fнет',
    '/interests/да%2Fнет/places?cursor=2',
    '/interests/да%2Fнет/places?cursor=3',
    '/interests/да%2Fнет/places?cursor=3',
  ])
})
