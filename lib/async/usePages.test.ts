/*
 * Checks how `usePages` puts pages together and when it asks for the next one. Every test starts
 * from a first page with the items a and b and settles the later calls by number, so pages can
 * fail, overlap or come after a reload.
 */
import { act, renderHook } from '@testing-library/react-native'

import { heldCalls } from '@/test/heldCalls'

import { ApiError } from '../client/api'
import type { Page } from '../records'
import { usePages } from './usePages'

/**
 * Makes one item of each letter: 'ab' becomes the ids a and b. A null cursor marks the last page.
 */
const page = (ids: string, nextCursor: string | null) => ({ items: [...ids].map(id => ({ id })), nextCursor })

async function open(prepends = false) {
  const service = heldCalls<Page<{ id: string }>>()
  const { result } = renderHook(() => usePages(service.call, [], { prepends }))
  await service.answer(0, page('ab', 'after b'))
  return {
    ...service,
    ids: () => result.current.data?.items.map(({ id }) => id).join(''),
    loadMore: () => act(() => void result.current.loadMore()),
    reload: () => act(() => void result.current.reload()),
  }
}

test.each([
  [false, 'abc'],
  [true, 'cab'],
])('asks for each page until it has come, and lists nothing twice (prepends: %s)', async (prepends, all) => {
  const { call, answer, fail, ids, loadMore } = await open(prepends)
  loadMore()
  // Ignored, as the same page is still under way. After the failure the same cursor is asked for
  // again. The page 'bc' then adds only c, since b is listed already, and the last `loadMore`
  // finds no cursor to ask with.
  loadMore()
  await fail(1)
  loadMore()
  await answer(2, page('bc', null))
  loadMore()
  expect(ids()).toBe(all)
  expect(call.mock.calls).toEqual([[undefined], ['after b'], ['after b']])
})

test('asks by itself for a page that did not come, unless it was refused: the reader may stay at the end', async () => {
  const { call, answer, fail, ids, loadMore } = await open()
  jest.useFakeTimers()
  loadMore()
  await fail(1)
  await act(() => jest.advanceTimersByTimeAsync(10_000))
  expect(call.mock.calls).toEqual([[undefined], ['after b'], ['after b']])
  await answer(2, page('c', 'after c'))
  expect(ids()).toBe('abc')

  loadMore()
  // A refusal wouldn't turn out otherwise the next time, so 30 seconds bring no fifth call.
  await fail(3, new ApiError({ status: 400, code: 'BAD_CURSOR', message: '' }))
  await act(() => jest.advanceTimersByTimeAsync(30_000))
  jest.useRealTimers()
  expect(call).toHaveBeenCalledTimes(4)
})

test('asks by itself for no page that goes in front: it would push away what is being read', async () => {
  const { call, fail, loadMore } = await open(true)
  jest.useFakeTimers()
  loadMore()
  await fail(1)
  await act(() => jest.advanceTimersByTimeAsync(30_000))
  jest.useRealTimers()
  // The first page and the failed one; no retry follows.
  expect(call).toHaveBeenCalledTimes(2)
})

test.each([
  ['before', [1, 2]],
  ['after', [2, 1]],
])('a page that comes %s the new list leaves no trace in it', async (_when, order) => {
  const { answer, ids, loadMore, reload } = await open()
  loadMore()
  reload()
  // Call 1 is the further page of the old list, call 2 the new list. In either order c must not be
  // added to x and y.
  for (const index of order) await answer(index, index === 1 ? page('c', null) : page('xy', 'after y'))
  expect(ids()).toBe('xy')
})
