/*
 * Checks which meeting is picked at a fixed moment, so that the edge of the seven days can be
 * tested to the millisecond. Each row gives the meetings and the index of the expected one.
 */
import type { ActivityStatus } from '@/lib/records'

import { pickTrophyMeeting } from './trophyMeeting'

const NOW = Date.parse('2026-03-10T12:00:00.000Z')
const meeting = (startsAt: string, status: ActivityStatus = 'completed') => ({ startsAt, status })

test.each([
  ['a week ago to the millisecond', [meeting('2026-03-03T12:00:00.000Z')], 0],
  ['a millisecond earlier', [meeting('2026-03-03T11:59:59.999Z')], -1],
  ['the later of two', [meeting('2026-03-05T12:00:00Z'), meeting('2026-03-09T12:00:00Z')], 1],
  ['only what took place', [meeting('2026-03-09T12:00:00Z', 'cancelled'), meeting('2026-03-05T12:00:00Z')], 1],
  ['a start that can’t be read', [meeting('вчера')], -1],
])('%s', (_name, meetings, picked) => {
  // Index -1 reads undefined and so expects null. Otherwise toBe demands the very object that was
  // passed in, not an equal copy.
  expect(pickTrophyMeeting(meetings, NOW)).toBe(meetings[picked] ?? null)
})
