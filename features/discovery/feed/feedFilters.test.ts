import { activityOf } from '@/test/activity'

import { chosenActivities, dateRangeFor, DEFAULT_FEED_FILTERS, filtersQuery } from './feedFilters'

const ANY: Parameters<typeof chosenActivities>[1] = { when: 'any', timePrefs: null, hiddenIds: [] }

test.each([
  ['any', '2025-03-12', null],
  ['today', '2025-03-12', ['2025-03-12', '2025-03-12']],
  ['tomorrow', '2025-12-31', ['2026-01-01', '2026-01-01']],
  ['week', '2025-12-28', ['2025-12-28', '2026-01-03']],
  ['weekend', '2025-03-10', ['2025-03-15', '2025-03-16']],
  ['weekend', '2025-03-14', ['2025-03-15', '2025-03-16']],
  ['weekend', '2025-03-15', ['2025-03-15', '2025-03-16']],
  ['weekend', '2025-03-16', ['2025-03-16', '2025-03-16']],
] as const)('"%s" on %s', (when, today, days) => {
  expect(dateRangeFor(when, `${today}T21:30`)).toEqual(days && { from: days[0], to: days[1] })
})

test('the query names only what is filtered, in a fixed order, by the days that Moscow has meanwhile', () => {
  const fields = (filters: Parameters<typeof filtersQuery>[0]) =>
    Object.entries(filtersQuery(filters, '2025-03-12T10:00')).filter(([, value]) => value != null)
  expect(fields(DEFAULT_FEED_FILTERS)).toEqual([])
  expect(fields({ when: 'today', access: 'free' })).toEqual([
    ['dateFrom', '2025-03-12'],
    ['dateTo', '2025-03-13'],
    ['access', 'free'],
  ])
})

test('leaves out what only Moscow’s calendar counts in', () => {
  const activities = ['12T23:59', '13T00:00', '13T23:59', '14T00:00'].map(time =>
    activityOf({ id: time, startsAt: new Date(`2025-03-${time}`).toISOString() }),
  )
  const loadedAt = new Date('2025-03-12T23:00').getTime()
  const shown = chosenActivities(activities, { ...ANY, when: 'tomorrow', loadedAt })
  expect(shown.map(({ id }) => id)).toEqual(['13T00:00', '13T23:59'])
})

test('under «Сегодня» stand the user’s own meetings of today, a trip on each of its days, though the list is yesterday’s', () => {
  jest.useFakeTimers({ now: new Date(2025, 2, 13, 9) })
  const at = (id: string, day: number, fields = {}) =>
    activityOf({ id, joined: true, startsAt: new Date(2025, 2, day, 19).toISOString(), ...fields })
  const trip = (id: string, day: number, lastDay: number) =>
    at(id, day, { type: 'trip', endsAt: new Date(2025, 2, lastDay, 23, 59).toISOString() })
  const activities = [
    at('yesterday', 12),
    at('today', 13),
    trip('ends today', 11, 13),
    trip('ended', 10, 12),
    at('later', 14),
  ]
  const loadedAt = new Date(2025, 2, 12, 9).getTime()
  const shown = chosenActivities(activities, { ...ANY, when: 'today', loadedAt })
  jest.useRealTimers()
  expect(shown.map(({ id }) => id)).toEqual(['today', 'ends today'])
})

test('leaves out hidden meetings, unless they are the user’s own, and begins with the preferred times', () => {
  const at = (id: string, hour: number, fields = {}) =>
    activityOf({ id, startsAt: new Date(2025, 2, 12, hour).toISOString(), ...fields })
  const activities = [at('morning', 10), at('evening', 19), at('late', 20, { joined: true }), at('hidden', 18)]
  const shown = chosenActivities(activities, {
    ...ANY,
    timePrefs: { dayparts: ['evening'], days: [] },
    hiddenIds: ['hidden', 'late'],
  })
  expect(shown.map(({ id }) => id)).toEqual(['evening', 'late', 'morning'])
})
