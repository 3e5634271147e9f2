/*
 * Pins down when a meeting is past, how both sides are merged, which one is next and what a row
 * says. Meetings are built as offsets in hours from one fixed moment, which is also passed in as
 * now, so the real clock has no say.
 */
import type { Activity } from '@/lib/records'
import { formatWhen } from '@/lib/text/format'

import { isPast, nextMeeting, profileMeetings, whenLine } from './meetings'

/**
 * Months count from zero, so this is 12 March, 15:00, in the local time zone.
 */
const NOW = new Date(2025, 2, 12, 15).getTime()
const inHours = (hours: number): string => new Date(NOW + hours * 3_600_000).toISOString()
/**
 * Holds just what these functions read, hence the cast. The extra fields are spread last, so a
 * case can replace the status.
 */
const meeting = (id: string, hours: number, fields?: Partial<Activity>) =>
  ({ id, status: 'upcoming', startsAt: inHours(hours), ...fields }) as Activity

// Three hours exactly is not yet past, as the comparison is strict. Four hours is, whatever
// «ongoing» says. A given end replaces the start, and «completed» settles it without the clock.
test.each([
  ['began three hours ago', meeting('a', -3), false],
  ['began four hours ago', meeting('a', -4, { status: 'ongoing' }), true],
  ['began yesterday and ended two hours ago', meeting('a', -24, { endsAt: inHours(-2) }), false],
  ['was closed before its start', meeting('a', 1, { status: 'completed' }), true],
])('past or not: one that %s', (_name, activity, past) => {
  expect(isPast(activity, NOW)).toBe(past)
})

// «near» is on both sides, and the owner's role shows that the host's copy is the one kept.
test('coming meetings stand nearest first, then the past ones latest first, each once, without the cancelled ones', () => {
  const cancelled = meeting('off', 1, { status: 'cancelled' })
  const guest = [meeting('far', 50), meeting('old', -90), meeting('near', 2)]
  const host = [meeting('last', -9), cancelled, meeting('near', 2, { myRole: 'owner' })]
  const shown = profileMeetings(guest, host, NOW)
  expect(shown.map(({ id }) => id)).toEqual(['near', 'far', 'last', 'old'])
  expect(shown[0]?.myRole).toBe('owner')
})

// «late» is upcoming by status but has begun, and «on» is ahead by the clock but ongoing, so 2
// hours wins over 9.
test('the next meeting is the nearest that has not begun', () => {
  const meetings = [meeting('far', 9), meeting('late', -1), meeting('on', 1, { status: 'ongoing' }), meeting('near', 2)]
  expect(nextMeeting(meetings, NOW)?.id).toBe('near')
})

// A going count of 0 is still a count: it is not replaced by the 5 people, and nothing is added.
test.each([
  [2, { goingCount: 3, capacity: 6 }, ' · идут 3 из 6'],
  [2, { goingCount: 3, capacity: 0 }, ''],
  [-9, { peopleCount: 5 }, ' · записалось 5'],
  [-9, { goingCount: 0, peopleCount: 5 }, ''],
  [2, { status: 'cancelled', goingCount: 3, capacity: 6 }, ' · отменена'],
] satisfies [number, Partial<Activity>, string][])(
  'a meeting in %i hours with %j counts «%s»',
  (hours, fields, count) => {
    expect(whenLine(meeting('a', hours, fields), NOW)).toBe(formatWhen(inHours(hours), NOW) + count)
  },
)
