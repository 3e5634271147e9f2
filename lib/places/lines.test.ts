/*
 * Checks which meetings a place page shows, which one it offers to join, and how places read in
 * one line. Activities are set by their distance from a fixed `now`, which is passed on so that
 * the running date has no effect on filters and labels. Card states, the filter and the offered
 * action are tested separately, though the action is chosen by card state.
 */
import { activityOf } from '@/test/activity'

import { DAY_MS, HOUR_MS } from '../durations'
import { filterPlaceActivities, hereWhen, meetingCardState, pickHereAction, placeInfoLine, placeRowLine } from './lines'
import type { Activity } from '../records'

/**
 * Friday noon in local time, as the expected labels show local hours: two hours later reads
 * "сегодня 14:00".
 */
const now = new Date(2025, 2, 14, 12)

const activity = (id: string, msFromNow: number, fields: Partial<Activity> = {}) =>
  activityOf({ id, placeId: 'cafe', startsAt: new Date(now.getTime() + msFromNow).toISOString(), ...fields })

test.each([
  ['hosting', { myRole: 'owner', joined: true, goingCount: 4, requiresApproval: true }],
  ['going', { joined: true, goingCount: 4 }],
  ['pending', { myMembershipStatus: 'waitlisted', goingCount: 4 }],
  ['full', { goingCount: undefined, peopleCount: 4, requiresApproval: true }],
  ['approval', { requiresApproval: true }],
  ['open', { capacity: 0, goingCount: 40, myMembershipStatus: 'left' }],
] satisfies [string, Partial<Activity>][])('the card of an activity says %s', (state, fields) => {
  expect(meetingCardState(activityOf(fields), Date.now())).toBe(state)
})

test('a place shows running activities and those of the next week, earliest first', () => {
  const shown = filterPlaceActivities(
    [
      activity('in a week', 7 * DAY_MS),
      activity('in eight days', 8 * DAY_MS),
      activity('running', -HOUR_MS, { status: 'ongoing' }),
      activity('begun', -HOUR_MS, { status: 'upcoming' }),
      activity('cancelled', HOUR_MS, { status: 'cancelled' }),
      activity('by link', HOUR_MS, { visibility: 'linkOnly' }),
      activity('by link, mine', HOUR_MS, { visibility: 'linkOnly', myMembershipStatus: 'confirmed' }),
      activity('elsewhere', HOUR_MS, { placeId: 'park' }),
      activity('now', 0),
    ],
    'cafe',
    now,
  )
  // Both ends of the week are included, so "now" and "in a week" stay. "begun" drops out because
  // an upcoming activity must not have started, while an ongoing one may have.
  expect(shown.map(({ id }) => id)).toEqual(['running', 'now', 'by link, mine', 'in a week'])
})

test('offers the first activity that takes people', () => {
  const full = activity('full', HOUR_MS, { goingCount: 4 })
  const approval = activity('approval', 2 * HOUR_MS, { requiresApproval: true })
  expect(pickHereAction([full, approval], now)).toEqual({
    kind: 'join',
    activity: approval,
    label: 'Попроситься · сегодня 14:00',
  })
  expect(pickHereAction([activity('running', -HOUR_MS), approval], now)).toMatchObject({ label: 'Пойду · идёт сейчас' })
  const refused = activity('refused', HOUR_MS, { myMembershipStatus: 'rejected' })
  // Its ongoing status would let it through the filter, yet four hours after the start it is no
  // longer offered.
  const over = activity('over', -4 * HOUR_MS, { status: 'ongoing' })
  expect(pickHereAction([full, refused, over], now)).toEqual({ kind: 'create' })
  // Seven days on is again a Friday, so the date has to tell it from today.
  expect(hereWhen(activity('later', 7 * DAY_MS), now)).toBe('пт 21 мар · 12:00')
})

const place = { id: 'cafe', name: 'Кафе', lat: 0, lng: 0 }

test.each([
  [
    { category: 'кафе', address: '125009, Россия, Москва, , Тверская улица, 7' },
    420,
    'Кафе · 420 м · Москва, Тверская улица, 7',
  ],
  [{ category: 'кафе', address: 'Россия, Москва', shortAddress: 'Тверская, 7' }, null, 'Кафе · Тверская, 7'],
  [{}, null, ''],
  [JSON.parse('{ "category": null, "address": null }') as object, null, ''],
])('the line on a place: %#', (fields, meters, line) => {
  // A short address wins over the full one; otherwise the postal code, the country and the empty
  // part between two commas are dropped. Parsed JSON brings in nulls that the types rule out, and
  // they must read as empty.
  expect(placeInfoLine({ ...place, ...fields }, meters)).toBe(line)
})

test('the row of a search result, also for several places of one name', () => {
  const found = { ...place, distanceMeters: 1234, address: 'Тверская, 7', rating: 4.5 }
  expect(placeRowLine(found)).toBe('1,2 км · Тверская, 7 · ★ 4,5')
  // With a number of branches, the address and rating of the single place are left out, since the
  // row stands for several.
  expect(placeRowLine(found, 3)).toBe('1,2 км · 3 точки рядом')
})
