/*
 * Runs `usePlaceSearch` against a mocked API whose answers the tests hand out themselves. Each
 * request leaves its resolver in `answers`, in the order of asking, so a test chooses which one is
 * answered and when. The length of that list tells how many requests were made.
 */
import { act, renderHook } from '@testing-library/react-native'

import { type PlaceSearch, searchPlacesChecked } from '@/lib/places/api'

import { usePlaceSearch } from './usePlaceSearch'

jest.mock('@/lib/places/api')

let answers: ((page: PlaceSearch) => void)[]

beforeEach(() => {
  answers = []
  jest.mocked(searchPlacesChecked).mockImplementation(() => new Promise(resolve => answers.push(resolve)))
})

const answer = (call: number, ids: string[], nextPageToken: string | null = null) =>
  act(async () =>
    answers[call]!({ items: ids.map(id => ({ id, name: id, lat: 0, lng: 0 })), failed: false, nextPageToken }),
  )

function search(initialProps: string) {
  const surroundings = { me: null, center: null, onFound: () => {} }
  const { result, rerender } = renderHook((query: string) => usePlaceSearch(query, surroundings), { initialProps })
  return {
    rerender,
    // The promise is not returned to `act`, which would otherwise wait for a page that the test
    // has yet to answer.
    loadMore: () => act(() => void result.current.loadMorePlaces()),
    shown: () => result.current.places.map(({ id }) => id),
  }
}

test('pages are asked for once, and add only what is new', async () => {
  const { loadMore, shown } = search('кофе')
  await answer(0, ['a', 'b'], 'next')
  // The second call is stopped by `loadingMore`, the third by the missing token: two requests in
  // all.
  loadMore()
  loadMore()
  await answer(1, ['b', 'c'])
  loadMore()
  expect([shown(), answers.length]).toEqual([['a', 'b', 'c'], 2])
})

test('late answers for a former text are dropped, first pages and further ones', async () => {
  const { rerender, loadMore, shown } = search('кофе')
  await answer(0, ['кофейня'], 'next')
  loadMore()
  // Requests by number: 0 and 1 are the two pages of the first text, 2 is «каток», 3 is «парк».
  // They are answered from the newest back.
  rerender('каток')
  rerender('парк')
  await answer(3, ['парк'])
  await answer(2, ['каток'])
  await answer(1, ['ещё кофейня'])
  expect(shown()).toEqual(['парк'])
})

test('a failed search is tried until it works', async () => {
  jest.useFakeTimers()
  const { shown } = search('кофе')
  for (const tries of [1, 2]) {
    await act(async () => answers[tries - 1]!({ items: [], failed: true, nextPageToken: null }))
    await act(() => jest.advanceTimersByTimeAsync(10_000))
  }
  // A slow line takes longer than the pause between two tries.
  await act(() => jest.advanceTimersByTimeAsync(10_000))
  await answer(2, ['кофейня'])
  await act(() => jest.advanceTimersByTimeAsync(60_000))
  expect([shown(), answers.length]).toEqual([['кофейня'], 3])
})
