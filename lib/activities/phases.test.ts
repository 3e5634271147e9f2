/*
 * Pins down the wording and the exact edges of a meeting's phases, before, during and after it.
 * Many cases are offsets from one start at 19:00 with an end two hours later, and the moment to
 * judge by is handed in where the result hangs on it. The dates name no zone and so read as local
 * time, which keeps the expected hours the same wherever the tests run.
 */
import { activityOf } from '@/test/activity'

import { HOUR_MS, MINUTE_MS } from '../durations'
import type { Activity } from '../records'
import {
  hostLiveLine,
  livePhase,
  meetingPhase,
  meetingPillLabel,
  mineLine,
  pastDay,
  pastPillLabel,
  pastWhen,
  stillTogether,
  weekDays,
  whenOf,
} from './phases'

// Friday, 14 March 2025
const start = new Date(2025, 2, 14, 19, 0)
const end = new Date(2025, 2, 14, 21, 0)
const fromStart = (ms: number) => new Date(start.getTime() + ms)

// Edges are tested a millisecond apart: exactly 24 hours ahead is already the eve, and the end
// itself still counts as now. Without a readable end, three hours from the start serve instead. A
// past end outweighs a start that is still to come, as the last row shows.
test.each([
  ['more than a day ahead', -24 * HOUR_MS - 1, end, 'week'],
  ['a day ahead', -24 * HOUR_MS, end, 'eve'],
  ['at the start', 0, end, 'now'],
  ['at the end', 2 * HOUR_MS, end, 'now'],
  ['past the end', 2 * HOUR_MS + 1, end, 'after'],
  ['three hours in, without an end', 3 * HOUR_MS, null, 'now'],
  ['later, without an end', 3 * HOUR_MS + 1, undefined, 'after'],
  ['later, with an unreadable end', 3 * HOUR_MS + 1, 'soon', 'after'],
  ['before the start, past an end that lies before it', -HOUR_MS, fromStart(-2 * HOUR_MS), 'after'],
])('%s', (_name, ms, end, phase) => {
  expect(meetingPhase(start, end, fromStart(ms))).toBe(phase)
})

test('an unreadable start leaves only the end to go by', () => {
  expect(meetingPhase('soon', null, start)).toBe('week')
  expect(meetingPhase('soon', end, fromStart(3 * HOUR_MS))).toBe('after')
})

// The second row is the first seen seven hours further east. It ends on the 17th at 6:59 by the
// local clock, yet must still read as 14–16. The third is a single evening for its host, so it
// gets a day and an hour instead of a range.
test.each([
  ['where its host lives', '2025-03-14T09:00', '2025-03-16T23:59', '14–16 марта'],
  ['further east, where the host’s midnight is a morning', '2025-03-14T16:00', '2025-03-17T06:59', '14–16 марта'],
  ['further east, of one evening', '2025-03-15T01:00', '2025-03-15T06:59', 'Завтра 1:00'],
])('the days of a trip %s', (_name, startsAt, endsAt, days) => {
  expect(whenOf({ type: 'trip', startsAt, endsAt }, start)).toBe(days)
})

// At 0:05 a meeting nearly 19 hours away is today's; at 23:55 one that is 9 hours and 10 minutes
// away is tomorrow's.
test('the eve pill goes by the calendar, not by the hours left', () => {
  expect(meetingPillLabel('eve', start, new Date(2025, 2, 14, 0, 5))).toBe('СЕГОДНЯ 19:00')
  expect(meetingPillLabel('eve', new Date(2025, 2, 15, 9, 5), new Date(2025, 2, 14, 23, 55))).toBe('ЗАВТРА 9:05')
  expect(meetingPillLabel('week', start)).toBeNull()
})

test('the line of an own meeting tells the time only while no pill does', () => {
  expect(mineLine('week', start, false)).toBe('Пт · 19:00 · вы идёте')
  expect(mineLine('week', start, true)).toBe('Пт · 19:00 · вы ведёте')
  expect(mineLine('eve', start, true)).toBe('Вы ведёте')
  expect(mineLine('after', start, false)).toBe('Вы идёте')
})

// The week starts on Monday, while `Date` counts Sunday as day 0: Sunday, 6 April must come last,
// at place 6, and not open the next week. Both rows expect the same seven days, across the change
// of month.
test.each([
  ['Monday', new Date(2025, 2, 31, 0, 0), 0],
  ['Sunday, over a month end', new Date(2025, 3, 6, 23, 59), 6],
])('the week of a %s', (_name, today, place) => {
  const days = weekDays(today)
  expect(days.map(day => day.date)).toEqual([31, 1, 2, 3, 4, 5, 6])
  expect(days.map(day => day.label).join(' ')).toBe('Пн Вт Ср Чт Пт Сб Вс')
  expect(days.findIndex(day => day.isToday)).toBe(place)
  expect(days[0]!.key).toBe('2025-03-31')
})

// The calendar decides here, too: an hour and a half after 23:00 it is already yesterday, and 25
// and a half hours after it the date is spelled out.
test.each([
  ['2026-03-03T00:30', 'вчера 23:00', 'Вчера'],
  ['2026-03-02T23:30', 'сегодня 23:00', 'Сегодня'],
  ['2026-03-04T00:30', 'пн 2 марта 23:00', 'Пн 2 марта'],
])('at %s a meeting of 2 March, 23:00, was %s', (now, when, day) => {
  expect(pastWhen('2026-03-02T23:00', now)).toBe(when)
  expect(pastDay('2026-03-02T23:00', now)).toBe(day)
})

// A `serverCount` of 0 hides the number from someone who can't edit, even with 4 in `came`, while
// a missing one doesn't. For someone who can edit, `came` decides: 4 wins over the service's 9,
// and null shows nothing.
test.each([
  [{ canEdit: false, serverCount: 0, came: 4 }, ''],
  [{ canEdit: false, came: 4 }, ' · нас было 4'],
  [{ canEdit: true, serverCount: 9, came: 4 }, ' · нас было 4'],
  [{ canEdit: true, serverCount: 9, came: null }, ''],
])('the pill of a past meeting with %j ends in "%s"', (counts, ending) => {
  expect(pastPillLabel('2026-03-02T09:05', '2026-03-02T23:00', counts)).toBe(`ПРОШЛА · сегодня 9:05${ending}`)
})

test('people sit together for less than six hours', () => {
  expect(stillTogether(0, 6 * 3_600_000 - 1)).toBe(true)
  expect(stillTogether(0, 6 * 3_600_000)).toBe(false)
})

test('the host reads that the meeting is on, from its start to its end', () => {
  expect(hostLiveLine(start, end, fromStart(-1))).toBeNull()
  expect(hostLiveLine(start, end, start)).toBe('Идёт сейчас · с 19:00')
  expect(hostLiveLine(start, end, fromStart(2 * HOUR_MS + 1))).toBeNull()
})

// A known end moves the last round to a quarter of an hour before it: 60 minutes less 15 gives 45.
// A meeting of ten minutes is therefore in its last round from the start. The status counts as
// well: an hour in, one that is still `upcoming` has no phase.
test.each<[string, Partial<Activity>, number, ReturnType<typeof livePhase>]>([
  ['before the last round', {}, 90 * MINUTE_MS - 1, 'start'],
  ['at the last round', {}, 90 * MINUTE_MS, 'lastRound'],
  ['a quarter before a known end', { endsAt: fromStart(HOUR_MS).toISOString() }, 45 * MINUTE_MS, 'lastRound'],
  ['a very short meeting', { endsAt: fromStart(10 * MINUTE_MS).toISOString() }, 0, 'lastRound'],
  ['an unreadable start', { startsAt: '?' }, HOUR_MS, 'start'],
  ['not begun for the service', { status: 'upcoming' }, HOUR_MS, null],
])('the host is told, %s', (_moment, fields, ms, phase) => {
  const activity = activityOf({ startsAt: start.toISOString(), status: 'ongoing', ...fields })
  expect(livePhase(activity, fromStart(ms).getTime())).toBe(phase)
})
