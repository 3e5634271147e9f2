/*
 * Checks the inbox rules against one fixed moment, without rendering anything. Tables pair a
 * notification's type and data with the target, icon, answers or settled state expected of it, and
 * `notification` builds the input. The last test feeds the sections from `groupNotifications` into
 * `highlightedId`, because the row that stands out depends on the split by day.
 */
import { HOUR_MS } from '@/lib/durations'
import type { Notification, NotificationData } from '@/lib/records'
import { activityOf } from '@/test/activity'

import {
  groupNotifications,
  highlightedId,
  isSettled,
  notificationActions,
  notificationIcon,
  notificationTarget,
} from './rules'

/**
 * Months count from 0, so this is noon on 3 March in local time.
 */
const now = new Date(2025, 2, 3, 12)

/**
 * The type doubles as the id, so two notifications of one type share an id.
 */
const notification = (type: string, data?: NotificationData & Record<string, unknown>, createdAt = now) =>
  ({ id: type, type, title: '', body: '', createdAt: createdAt.toISOString(), data }) satisfies Notification

// The slash in `a/b` must be escaped, or it would split the path. An empty `activityId` gives way
// to `activity_id`, and `chatWith` comes up only when no route was found.
test.each([
  ['meeting_start', { activityId: 'a/b', threadId: 't' }, { route: '/activity/a%2Fb' }],
  ['meeting_start', { activityId: '', activity_id: 'old' }, { route: '/activity/old' }],
  ['JOIN_REQUEST', { activityId: 'a' }, { route: '/activity/a/requests' }],
  ['join_request', { thread_id: 't' }, { route: '/thread/t' }],
  ['circle_request', { activityId: 'a' }, { route: '/circle' }],
  ['circle_accepted', { actorId: 'u', activityId: 'a' }, { route: '/user/u' }],
  ['circle_accepted', { activityId: 'a' }, { route: '/activity/a' }],
  ['promise_made', { activityId: 'a', userId: 'u' }, { route: '/promises' }],
  ['new_message', { threadId: 't', userId: 'u' }, { route: '/thread/t' }],
  ['new_message', { userId: 'u' }, { chatWith: 'u' }],
  ['community_post', { userId: 'u', deepLink: 'vl-app://community/1' }, { route: '/community/1' }],
  ['bill_created', { activityId: 'a', deepLink: 'vl-app://bills/a' }, { route: '/bills/a' }],
  ['host_recap', undefined, undefined],
])('%s about %j leads to %j', (type, data, target) => {
  expect(notificationTarget(notification(type, data))).toEqual(target)
})

// Order decides: `chat_start` fits the clock's pattern too, but the chat's is tried first.
// `host_recap` fits none and gets the bell.
test.each([
  ['chat_start', 'chat'],
  ['circle_accepted', 'users'],
  ['meeting_start', 'clock'],
  ['confirm_request', 'clock'],
  ['invitation', 'calendar'],
  ['waitlist_seat', 'calendar'],
  ['host_recap', 'bell'],
])('%s shows the icon "%s"', (type, icon) => {
  expect(notificationIcon(notification(type))).toBe(icon)
})

// Without an activity id even a known type takes no answers.
test.each([
  ['Confirm_Request', { activityId: 'a' }, ['going', 'cant_go']],
  ['confirm_request', { threadId: 't' }, []],
  ['invitation', { activityId: 'a' }, ['join']],
  ['activity_changed', { activityId: 'a' }, []],
])('%s about %j takes the answers %j', (type, data, answers) => {
  expect(notificationActions(notification(type, data)).map(({ key }) => key)).toEqual(answers)
})

// With 1 hour the start is 13:00 against 12:00, so a joined guest can still answer. With 0 both
// are equal, and the strict `now < start` closes the question.
test.each([
  ['joined', 1, false],
  ['joined', 0, true],
  ['confirmed', 1, true],
  ['left', 1, true],
] as const)(
  'for somebody who is "%s" %i hours before the start a reminder is settled: %s',
  (status, hours, settled) => {
    const startsAt = new Date(now.getTime() + hours * HOUR_MS).toISOString()
    const mine = [activityOf({ id: 'a', myMembershipStatus: status, startsAt })]
    const reminder = notification('confirm_request', { activityId: 'a' })
    // The seat check can't sway this result: only invitations consult it.
    expect(isSettled(reminder, mine, () => true, now.getTime())).toBe(settled)
  },
)

test('divides by the calendar day, and lets one answer of today stand out', () => {
  const news = notification('member_joined', { activityId: 'a' }, new Date(2025, 2, 3, 0, 0))
  // One minute before midnight is already the earlier section, though only about twelve hours
  // before `now`.
  const invitation = notification('invitation', { activityId: 'a' }, new Date(2025, 2, 2, 23, 59))
  // A date that can't be read must not lose the row: it counts as not today.
  const undated = { ...notification('host_recap', { activityId: 'a' }), createdAt: 'soon' }
  const early = groupNotifications([invitation, news, undated], now)
  expect(early).toEqual([
    { title: 'Сегодня', data: [news] },
    { title: 'Раньше', data: [invitation, undated] },
  ])
  // The invitation takes an answer but isn't of today, and the news of today takes none.
  expect(highlightedId(early)).toBeUndefined()

  // `linkId` is what makes a circle request answerable. The request wins over the invitation
  // because it comes first in the list.
  const request = notification('circle_request', { linkId: 'l' })
  expect(highlightedId(groupNotifications([news, request, { ...invitation, createdAt: news.createdAt }], now))).toBe(
    request.id,
  )
  expect(groupNotifications([undated], now).map(({ title }) => title)).toEqual(['Раньше'])
})
