/*
 * Pins down the rules behind the search: which modes hold for a given field, how recent searches
 * are ordered, and how places of one name share a row.
 */
import type { Place } from '@/lib/records'

import { placeRows, searchModes, withRecent } from './searchRules'

/**
 * The base that each case overrides: a focused, empty field with nothing submitted.
 */
const TYPING = { q: '', searchFor: '', focused: true, recent: ['Кофейня', 'парк'], hasPlaces: false }

test.each([
  ['one letter', { q: 'к' }, ['showRecent', 'searching', 'anchored']],
  ['one letter, and nothing recent', { q: 'к', recent: [] }, []],
  ['the beginning of a recent search', { q: 'кофе' }, ['pending', 'showRecent', 'searching', 'anchored']],
  ['something new', { q: 'каток' }, ['pending', 'searching', 'anchored']],
  ['what was submitted, typed again', { q: 'парк ', searchFor: 'парк' }, ['submitted', 'searching', 'anchored']],
  [
    'results',
    { q: 'парк', searchFor: 'парк', focused: false, hasPlaces: true },
    ['submitted', 'placeMode', 'anchored'],
  ],
  ['results under an emptied field', { searchFor: 'парк', focused: false, hasPlaces: true }, ['placeMode']],
])('%s', (_name, state, modes) => {
  // Keeps the names of the modes that are true, which drops the recentMatches array. They come in
  // the order in which searchModes returns them, so the expected lists must follow it.
  const on = Object.entries(searchModes({ ...TYPING, ...state })).filter(([, value]) => value === true)
  expect(on.map(([mode]) => mode)).toEqual(modes)
})

test('a repeated search moves to the top as last typed, and a ninth pushes out the oldest', () => {
  expect(withRecent(['парк', 'кофе'], 'Кофе')).toEqual(['Кофе', 'парк'])
  expect(withRecent([...'abcdefgh'], 'i').join('')).toBe('iabcdefg')
})

const place = (id: string, name: string, fields: Partial<Place>): Place => ({ id, name, lat: 0, lng: 0, ...fields })
/**
 * The last two differ from the first in letter case or distance: the lower-case name is a chain of
 * its own, and a missing distance counts as farthest.
 */
const FOUND = [
  place('far', 'Даблби', { distanceMeters: 1200, openNow: true }),
  place('other', 'даблби', {}),
  place('near', 'Даблби', { distanceMeters: 300 }),
]

test.each([
  ['a chain is led by its nearest branch', false, null, ['near × 2', 'other']],
  ['an expanded chain shows its branches together', false, 'Даблби', ['far', 'near', 'other']],
  ['one open branch is no chain', true, null, ['far']],
])('%s', (_name, openOnly, expanded, rows) => {
  // Closed places go before the grouping, so openOnly leaves one branch and no count. An expanded
  // chain stands where its first branch stood, which puts near ahead of other.
  const shown = placeRows(FOUND, openOnly, expanded)
  expect(shown.map(({ place: { id }, branches }) => (branches ? `${id} × ${branches}` : id))).toEqual(rows)
})
