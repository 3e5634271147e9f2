/*
 * Pins what the app makes of answers that are incomplete or spoiled. Some tests hand `recordFrom`
 * and `withLists` a parsed answer; others send raw JSON through `api.get`, because null lists and
 * broken text are mended while it is parsed. The last one holds the source of the records against
 * the names that the mending knows.
 */
import { readFileSync } from 'node:fs'

import { fakeRequests } from '@/test/fakeRequests'

import { recordFrom, withLists } from './answers'
import { api, ApiError, path } from './api'
import { withoutNullLists } from './nullLists'

test.each([[undefined], [{}], [{ user: null }], [{ user: {} }], [{ user: 'masha' }]])('%j holds no user', answer => {
  expect(() => recordFrom(answer as { user?: unknown }, 'user')).toThrow(ApiError)
})

test('a record comes under its key or bare, but never empty', () => {
  expect(recordFrom({ user: { id: '7' } }, 'user')).toEqual({ id: '7' })
  expect(recordFrom({ id: '7' })).toEqual({ id: '7' })
  expect(() => recordFrom({})).toThrow(ApiError)
})

test('lists that an answer lacks are empty', () => {
  const answer: { mine?: number[]; saved?: number[] } = { mine: [1] }
  expect(withLists(answer, 'mine', 'saved')).toEqual({ mine: [1], saved: [] })
})

// Strict equality tells a missing field from an undefined one: `rules` has to vanish, while
// `endsAt`, which is no list, keeps its null.
test('no null list or entry gets in, at any depth; other nulls do', async () => {
  fakeRequests().next({ status: 200, text: '{"items":[null,{"people":null,"rules":null,"endsAt":null}]}' })
  expect(await api.get(path`/activities`)).toStrictEqual({ items: [{ people: [], endsAt: null }] })
})

test('no half of an emoji gets in: the text could not go into an address', async () => {
  // An emoji takes two UTF-16 units, so three units are a whole one and half of the next.
  fakeRequests().next({ status: 200, text: JSON.stringify({ activity: { title: '🎉🎉'.slice(0, 3) } }) })
  expect(await api.get(path`/activities/7`)).toEqual({ activity: { title: '🎉\uFFFD' } })
})

test('no invisible mark gets in that turns the sums beside a name around', async () => {
  fakeRequests().next({ status: 200, text: '{"name":"\u202EАнна\u2067 \u200Fאנה"}' })
  expect(await api.get(path`/users/7`)).toEqual({ name: 'Анна \u200Fאנה' })
})

test('every list of the records is named in nullLists.ts', () => {
  const lists = [...readFileSync('lib/records.ts', 'utf8').matchAll(/^ +(\w+)\??: .*\[\]$/gm)].map(([, name]) => name!)
  // If the pattern matched nothing, the check below would pass on an empty list.
  expect(lists).toContain('people')
  expect(lists.filter(name => withoutNullLists(name, null) === null)).toEqual([])
})
