/*
 * Checks the week's grouping, the single pick and the Russian texts against one fixed moment,
 * Monday at 15:00. Meetings are named by their ids, so the expected lists show directly what was
 * kept, dropped and reordered.
 */
import { activityOf } from '@/test/activity'

import type { Activity } from '../../records'
import { groupWeek, meetingsCount, primaryPick, weekdayIn } from './weekPlan'

/** Monday, 3 March 2025 */
const now = new Date(2025, 2, 3, 15)
const march = (day: number, hour = 12) => new Date(2025, 2, day, hour)
/**
 * Exactly the end of the window, 168 hours after Monday's midnight. The end is exclusive, so this
 * meeting is left out.
 */
const inSevenTimes24Hours = new Date(march(3, 0).getTime() + 7 * 24 * 3_600_000)

const activity = (id: string, startsAt: Date, fields: Partial<Activity> = {}) =>
  activityOf({ id, startsAt: startsAt.toISOString(), ...fields })

test('own meetings come first, the others by day within the week', () => {
  const plan = groupWeek(
    [
      activity('wednesday late', march(5, 20)),
      activity('next week', inSevenTimes24Hours),
      activity('yesterday', march(2, 23)),
      // Ten o'clock, too.
      activity('wednesday', march(5, 10), { startsAt: '2025-03-06T00:00:00+14:00' }),
      activity('begun today', march(3, 9)),
      activity('today at midnight', march(3, 0)),
      activity('mine', march(5, 19), { myMembershipStatus: 'confirmed' }),
      activity('mine in three weeks', march(24), { myRole: 'owner' }),
      activity('mine, cancelled', march(4), { joined: true, status: 'cancelled' }),
      activity('over', march(3, 10), { status: 'completed' }),
    ],
    now,
  )
  expect(plan.mine.map(({ id }) => id)).toEqual(['mine', 'mine in three weeks'])
  // The window opens at midnight, not at 15:00, so both meetings already begun on Monday stay.
  // Wednesday has `hasMine` from 'mine' at 19:00, though that one is listed only under `mine`.
  expect(plan.days.map(day => [day.key, day.label, day.hasMine, ...day.items.map(({ id }) => id)])).toEqual([
    ['2025-03-03', 'Пн', false, 'today at midnight', 'begun today'],
    ['2025-03-05', 'Ср', true, 'wednesday', 'wednesday late'],
  ])
})

test('a trip takes all its days, a long evening only its own', () => {
  const [trip, party] = [march(4, 18), march(7, 20)]
  // A day exists only when somebody else's meeting falls on it, hence one 'other' for each day
  // from the 3rd to the 8th.
  const { days } = groupWeek(
    [
      activity('trip', trip, { joined: true, type: 'trip', endsAt: march(7, 0).toISOString() }),
      activity('party', party, { joined: true, endsAt: march(8, 3).toISOString() }),
      ...[3, 4, 5, 6, 7, 8].map(day => activity('other', march(day, 9))),
    ],
    now,
  )
  // The 7th is marked by the party's start at 20:00; its end at 3:00 doesn't mark the 8th.
  expect(days.map(({ hasMine }) => hasMine)).toEqual([false, true, true, true, true, false])
})

test.each([
  ['passes over a day whose first meeting is full', { goingCount: 4 }, 'tuesday'],
  ['takes a meeting without a limit', { goingCount: 40, capacity: 0 }, 'first'],
  ['counts the people when no number came', { goingCount: undefined, people: [] }, 'first'],
])('the pick %s', (_name, fields, id) => {
  // Only a day's first meeting can be picked. With 'first' full, the pick moves on to Tuesday and
  // not to 'second', an hour later.
  const activities = [activity('first', march(3, 18), fields), activity('second', march(3, 19))]
  expect(primaryPick(groupWeek([...activities, activity('tuesday', march(4))], now))).toBe(id)
})

test('there may be nothing to pick', () => {
  expect(primaryPick({ mine: [], days: [] })).toBeNull()
})

test('texts', () => {
  expect([1, 3, 5].map(meetingsCount)).toEqual(['1 встреча', '3 встречи', '5 встреч'])
  // The 9th is six days ahead and needs no date; the 10th is seven ahead, where a bare "в
  // понедельник" could mean today.
  const days = [march(4), march(5), march(9), march(10)].map(day => weekdayIn(day, now))
  expect(days).toEqual(['во вторник', 'в среду', 'в воскресенье', 'в понедельник, 10 марта'])
})
