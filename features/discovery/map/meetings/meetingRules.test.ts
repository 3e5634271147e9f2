/*
 * Checks the rules about time against one fixed Saturday noon: segments, labels, the nearest
 * meeting and the meetings that are followed live. Offsets in hours or minutes are turned into
 * start times, and the same noon is passed as now, so the results do not depend on the day of the
 * run.
 */
import { HOUR_MS } from '@/lib/durations'
import type { Activity } from '@/lib/records'
import { activityOf } from '@/test/activity'

import { liveMeetingsOf, nearestByTime } from './meetingRules'
import { inSegment, SEGMENTS } from './segments'
import { farLabel, rowLabel, untilLabel } from './timeLabels'

const SATURDAY_NOON = new Date(2025, 2, 15, 12).getTime()

const inHours = (hours: number) => new Date(SATURDAY_NOON + hours * HOUR_MS).toISOString()

// Without an end a meeting counts as running for three hours, the last moment included. The one
// since Friday began at 23:00 and is matched by its start day, so it is neither today's nor the
// weekend's. The limit of a week is inclusive: 168 hours pass, 169 do not.
test.each([
  ['in its last moment', inHours(-3), null, ['now', 'today', 'weekend']],
  ['that is over', inHours(-3.1), null, []],
  ['that runs since Friday', inHours(-13), inHours(1), ['now']],
  ['on Sunday', inHours(24), null, ['weekend']],
  ['on Monday', inHours(48), null, []],
  ['in a week to the minute', inHours(168), null, ['weekend']],
  ['a little later', inHours(169), null, []],
  ['without a readable start', 'soon', null, []],
])('the segments of a meeting %s', (_name, startsAt, endsAt, segments) => {
  expect(SEGMENTS.filter(segment => inSegment({ startsAt, endsAt }, segment, SATURDAY_NOON))).toEqual(segments)
})

// Rounding comes before the choice of unit: 0.3 becomes 0 and is raised to 1, and 59.7 becomes 60,
// which is an hour. Leftover minutes are told from 30 up, so 80 loses its 20 and 100 keeps its 40.
test.each([
  [-181, null],
  [-180, 'Идёт сейчас'],
  [0.3, 'Через 1 мин'],
  [59.7, 'Через 1 ч'],
  [80, 'Через 1 ч'],
  [100, 'Через 1 ч 40 мин'],
  [1440, null],
])('a start in %d minutes reads %s', (minutes, label) => {
  expect(untilLabel(inHours(minutes / 60), null, SATURDAY_NOON)).toBe(label)
})

test('a far start is told by its day', () => {
  // Sunday 19:00, Monday 9:00 and the next Saturday 11:00. The last is less than a week away but
  // shares today's weekday, so it needs its date.
  const starts = [31, 45, 7 * 24 - 1].map(inHours)
  expect(starts.map(start => farLabel(start, SATURDAY_NOON))).toEqual(['Завтра 19:00', 'Пн 9:00', 'Сб 22 мар 11:00'])
  const rows = starts.map(startsAt => rowLabel(activityOf({ startsAt }), SATURDAY_NOON))
  expect(rows).toEqual(['вс 19:00', 'пн 9:00', 'сб 22 мар 11:00'])
})

test('the nearest meeting may be running, but not over', () => {
  // The ids are positions in the list. Number 1 is over after four hours, and of the two that
  // began an hour ago the first listed wins.
  const meetings = [5, -4, -1, -1].map((hours, index) => activityOf({ id: `${index}`, startsAt: inHours(hours) }))
  expect(nearestByTime(meetings, SATURDAY_NOON)?.id).toBe('2')
})

// Without trackingHours, and with 0, the limit lies between 23 and 25 hours; a set number replaces
// it in both directions. A cancelled meeting is dropped however recent it is.
test.each([
  [-2, {}, true],
  [-23, {}, true],
  [-25, {}, false],
  [-23, { trackingHours: 0 as never }, true],
  [-25, { trackingHours: 48 }, true],
  [-7, { trackingHours: 6 }, false],
  [-2, { status: 'cancelled' }, false],
] satisfies [number, Partial<Activity>, boolean][])(
  'the people of a meeting that began in %i hours and has ended, with %j, are followed: %s',
  (hours, fields, isFollowed) => {
    const ended = { startsAt: inHours(hours), status: 'completed', trackingEnabled: true, joined: true } as const
    expect(liveMeetingsOf([activityOf({ ...ended, ...fields })], SATURDAY_NOON)).toHaveLength(Number(isFollowed))
  },
)

test('of the meetings with a live map, the three that start nearest to now are followed', () => {
  const mine = [30, -2, 5, -40].map(hours =>
    activityOf({ id: `${hours}`, startsAt: inHours(hours), trackingEnabled: true, myMembershipStatus: 'confirmed' }),
  )
  // It starts exactly now and would come first, if a pending request made the meeting the user's
  // own.
  const asked = activityOf({ startsAt: inHours(0), trackingEnabled: true, myMembershipStatus: 'pending' })
  expect(liveMeetingsOf([asked, ...mine], SATURDAY_NOON).map(({ id }) => id)).toEqual(['-2', '5', '30'])
})
