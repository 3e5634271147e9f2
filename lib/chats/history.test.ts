/*
 * Checks the helpers that chats share for reading history: the query for the next messages, the
 * shape and order of a loaded page, and the id taken from the answer about a direct chat.
 */
import { fakeRequests } from '@/test/fakeRequests'

import { path, withQuery } from '../client/api'
import type { Message } from '../records'
import { historyQuery, normalizeHistory, resolveDirectThreadId } from './history'

// An empty cursor counts as none, but a `seq` of 0 is a real position: it is sent, and it wins
// over the cursor.
test.each([
  [undefined, undefined, '/m'],
  ['', undefined, '/m'],
  ['a/b', undefined, '/m?before=a%2Fb'],
  ['a/b', 0, '/m?afterSeq=0'],
])('before %j and after message %j it asks for %s', (before, afterSeq, target) => {
  expect(withQuery(path`/m`, historyQuery(before, afterSeq))).toBe(target)
})

test('reads bare lists, pages and nothing at all', () => {
  expect(normalizeHistory([])).toEqual({ messages: [] })
  expect(normalizeHistory({ messages: [], hasMore: true, nextBefore: 'c' })).toEqual({
    messages: [],
    hasMore: true,
    nextBefore: 'c',
  })
  // `toEqual` passes over undefined fields, so the undefined `hasMore` needs no mention here.
  expect(normalizeHistory(undefined)).toEqual({ messages: [], nextBefore: null })
})

test('puts a page that comes newest first, or in any order, right', () => {
  const page = [10, 9, 11].map(seq => ({ seq }) as Message)
  for (const answer of [page, { messages: page }]) {
    expect(normalizeHistory(answer).messages.map(({ seq }) => seq)).toEqual([9, 10, 11])
  }
})

// In the first row both ids are present, and the one inside `thread` goes first.
test.each([
  ['{"thread":{"id":"a"},"id":"b"}', 'a'],
  ['{"threadId":"a"}', 'a'],
  ['{"id":"a"}', 'a'],
  ['{}', null],
])('finds the direct chat in %s', async (text, id) => {
  fakeRequests().next({ status: 200, text })
  expect(await resolveDirectThreadId('u')).toBe(id)
})
