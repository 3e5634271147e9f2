/*
 * Checks how promises from a meeting are grouped for display, how a refused join turns into a
 * demand for a debrief, and when a failed listing surfaces. Grouping and error reading are pure
 * and get hand-made records, while the listing runs against queued fake answers whose requests are
 * looked at afterwards.
 */
import { fakeRequests } from '@/test/fakeRequests'

import { ApiError } from '../../client/api'
import type { MeetingPromise } from '../../records'
import { debriefFromError, groupPromises, listMyPromises } from './debriefs'

/**
 * The id doubles as the receiver's and the counterpart's, so a test can tell people apart by it.
 * Without a groupId the promise forms a group of its own, keyed by this id.
 */
const promise = (id: string, fields: Partial<MeetingPromise>): MeetingPromise => ({
  id,
  text: 'Принести книгу',
  fromUserId: 'me',
  toUserId: id,
  createdById: 'me',
  status: 'done',
  mine: 'given',
  activity: { id: 'a', title: 'Кофе', startsAt: '2026-03-02T09:00:00.000Z' },
  counterpart: { id, name: id, initials: id, colorHex: '#000000' },
  ...fields,
})

// One pending promise keeps the whole group pending, even next to a declined one; done needs all
// of them done.
test.each([
  [['done', 'declined'], 'declined'],
  [['done', 'pending', 'declined'], 'pending'],
  [['done', 'done'], 'done'],
] as const)('a promise to several people, %j, is %s', (statuses, status) => {
  const records = statuses.map((each, index) => promise(`p${index}`, { groupId: 'g', status: each }))
  expect(groupPromises(records)).toMatchObject([{ key: 'g', status, items: records }])
})

// Promise 3 joins the group that promise 1 opened, so "g" stays ahead of "2". The second is
// attributed because its creator, "other", differs from its giver, "me".
test('groups stay in the order of their first promises', () => {
  const groups = groupPromises([
    promise('1', { groupId: 'g' }),
    promise('2', { createdById: 'other' }),
    promise('3', { groupId: 'g' }),
  ])
  expect(
    groups.map(({ key, counterparts, attributed }) => [key, counterparts.map(({ id }) => id), attributed]),
  ).toEqual([
    ['g', ['1', '3'], false],
    ['2', ['2'], true],
  ])
})

// A title that is no string gets a stock phrase, but without a string activityId there is nothing
// to open, hence null.
test.each([
  ['DEBRIEF_REQUIRED', { activityId: 'a', title: 'Кофе' }, { activityId: 'a', title: 'Кофе' }],
  ['DEBRIEF_REQUIRED', { activityId: 'a', title: 7 }, { activityId: 'a', title: 'прошлую встречу' }],
  ['DEBRIEF_REQUIRED', { activityId: 7 }, null],
  ['DEBRIEF_REQUIRED', undefined, null],
  ['ACTIVITY_FULL', { activityId: 'a' }, null],
])('a join refused with %s and %j', (code, details, demand) => {
  expect(debriefFromError(new ApiError({ status: 409, code, message: '', details }))).toEqual(demand)
})

test('the list of promises hides a failure, unless asked for it', async () => {
  const requests = fakeRequests()
  requests.next({ status: 500 }, { status: 500 })
  expect(await listMyPromises('pending')).toEqual([])
  await expect(listMyPromises(undefined, { strict: true })).rejects.toThrow(ApiError)
  // With no status given, the query is left out altogether.
  expect(requests.sent.map(({ url }) => url.split('/me/')[1])).toEqual(['promises?status=pending', 'promises'])
})
