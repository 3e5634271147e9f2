/*
 * Checks repeatOffer against a fixed clock: a table of cases compares the href alone, and a second
 * test looks at how a series moves the date.
 */
import type { DebriefView, PersonBasics } from '@/lib/records'

import { repeatOffer } from './repeatOffer'

/**
 * Weekly dates from 2 March fall on 9, 16, 23 and 30 March. At this moment the 23rd has passed, so
 * the first case expects the 30th.
 */
const NOW = Date.parse('2026-03-24T16:00:00.000Z')
const VIEW = {
  activity: { id: 'a', title: 'Кофе', startsAt: '2026-03-02T16:00:00.000Z' },
  people: Array.from('123456', id => ({ id }) as PersonBasics),
  canRepeat: true,
} as DebriefView

test.each<[why: string, Partial<DebriefView>, score: number | null, href: string | null]>([
  ['the next week ahead', {}, 4, '/create?repeatOf=a&startsAt=2026-03-30T16%3A00%3A00.000Z'],
  ['no date without a start', { activity: { ...VIEW.activity, startsAt: '' } }, 5, '/create?repeatOf=a'],
  ['a guest calls everybody', { canRepeat: false }, 5, '/create?type=coffee&inviteIds=1,2,3,4,5,6'],
  ['not now', {}, 3, null],
  ['no answer', {}, null, null],
  ['alone', { people: [] }, 5, null],
])('%s', (_why, fields, score, href) => {
  expect(repeatOffer({ ...VIEW, ...fields }, score, null, NOW)?.href ?? null).toBe(href)
})

// The table passes null, a known lack of a series; here undefined means not known yet. The result
// then holds a date of undefined, which toEqual ignores.
test('of a series, the week after its next meeting', () => {
  const series = { active: true, next: { id: 'b', startsAt: '2026-03-31T17:00:00.000Z' } }
  expect(repeatOffer(VIEW, 4, series, NOW)?.date).toEqual(new Date('2026-04-07T17:00:00.000Z'))
  expect(repeatOffer(VIEW, 4, undefined, NOW)).toEqual({ href: '/create?repeatOf=a' })
})
