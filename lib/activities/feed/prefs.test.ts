/*
 * Tests the feed's local preferences and filters by writing raw values to the cache and reading
 * them back through the loaders, which must cope with missing or malformed data. The rest checks
 * how a start is matched to dayparts and weekends and how that reorders a list.
 */
import type { Daypart, TimePrefs } from '../../records'
import { cacheSet } from '../../storage/cache'
import { loadFeedFilters, loadPrefs, matchesTimePrefs, radiusMeters, rankByTimePrefs, syncPrefsFromUser } from './prefs'

// A radius that is zero or not a number reads as null, and the search then falls back to 50 km.
// Empty lists of times count as no preference at all.
test.each([
  [{ radiusKm: 0 }, null, 50_000],
  [{ radiusKm: '5' }, null, 50_000],
  [{ radiusKm: 7.5 }, null, 7500],
  [{ radiusKm: 5, timePrefs: { dayparts: [] } }, null, 5000],
  [{ radiusKm: 5, timePrefs: { days: ['weekends'] } }, { dayparts: [], days: ['weekends'] }, 5000],
])('stored preferences %j', async (stored, timePrefs, metres) => {
  await cacheSet('user-prefs', stored)
  const prefs = await loadPrefs()
  expect(prefs.timePrefs).toEqual(timePrefs)
  expect(radiusMeters(prefs)).toBe(metres)
})

test('the user’s record wins over what is stored, where it says something', async () => {
  await cacheSet('user-prefs', { radiusKm: 5, timePrefs: null })
  await syncPrefsFromUser({ radiusKm: 10, timePrefs: null })
  // Reading again shows that the merged radius was stored, not just returned.
  expect(await loadPrefs()).toEqual({ radiusKm: 10, timePrefs: null })
  // A null in the record leaves the stored 10 in place.
  expect(await syncPrefsFromUser({ radiusKm: null, timePrefs: null })).toEqual({ radiusKm: 10, timePrefs: null })
})

// 14 March 2026 is a Saturday.
test.each([
  ['2026-03-14T04:59', 'evening'],
  ['2026-03-14T05:00', 'morning'],
  ['2026-03-14T12:00', 'day'],
  ['2026-03-14T17:00', 'evening'],
] satisfies [string, Daypart][])('a start at %s suits the %s', (startsAt, wanted) => {
  // These strings carry no offset, so they are read as local time and the hours hold in any time
  // zone. Evening is whatever the other two leave, which is why 04:59 belongs to it.
  const suiting = (['morning', 'day', 'evening'] as const).filter(daypart =>
    matchesTimePrefs(startsAt, { dayparts: [daypart], days: ['weekends'] }),
  )
  expect(suiting).toEqual([wanted])
})

test('suiting meetings come first, the order stays otherwise', () => {
  const weekends: TimePrefs = { dayparts: [], days: ['weekends'] }
  const list = ['2026-03-13', '2026-03-14', '2026-03-16', '2026-03-15'].map(day => ({ startsAt: `${day}T12:00` }))
  const [a, b, c, d] = list
  // The 14th and 15th are the weekend; the Friday and the Monday follow in their old order.
  expect(rankByTimePrefs(list, weekends)).toEqual([b, d, a, c])
  // `toBe` demands the very same array: without preferences no copy is made.
  expect(rankByTimePrefs(list, null)).toBe(list)
  // A start that can't be read is not held against the meeting.
  expect(matchesTimePrefs('soon', weekends)).toBe(true)
})

test('unknown filters read as "any"', async () => {
  await cacheSet('feed-filters', { when: 'someday', access: 'free' })
  // Each filter is checked on its own, so one unknown value doesn't reset the other.
  expect(await loadFeedFilters()).toEqual({ when: 'any', access: 'free' })
})
