/*
 * Follows a tap or a pressed button through `handleNotificationResponse` to its three results: the
 * requests sent, the text to show and the screen opened. Requests are faked, and `navigate` is a
 * mock. A button sends an answer and opens nothing, unless it is pressed too late; a plain tap
 * opens a screen and gives no text.
 */
import { fakeRequests } from '@/test/fakeRequests'

import { consumeFeedStale } from '../activities/feed/stale'
import { API_BASE_URL } from '../client/config'
import { HOUR_MS } from '../durations'
import { localFromTaskPayload } from './pushPayload'
import { handleNotificationResponse } from './pushResponses'

// An empty module: code under test that called one of its functions would throw.
jest.mock('expo-notifications', () => ({}))

/**
 * Written out rather than imported, so that a change of the wording in the code shows up here.
 */
const FAILED = 'Не получилось — откройте встречу и ответьте там.'
const UNSENT = 'Гости этого не видят — напишите им в чат встречи.'

let requests: ReturnType<typeof fakeRequests>
beforeEach(() => {
  requests = fakeRequests()
})

/** What was sent, but for the record of the tap itself. */
const sentBy = async (response: Promise<string | null>) => {
  // The response has to be finished before `sent` is read, or calls still to come would be missed.
  const reply = await response
  const calls = requests.sent
    .map(({ url, body }) => [url.slice(API_BASE_URL.length), body])
    .filter(([path]) => path !== '/analytics/events')
  return { reply, calls }
}

// A notification id, from `notificationId` or else `id`, goes before the activity. Without it,
// `here`, `going` and `cant_go` turn to the activity, while `on_way` and `soon` have nobody to
// reach. With neither, `going` gives no text at all, but `here` says that it failed.
test.each([
  ['here', { notificationId: 'n1', activityId: 'a1' }, '/notifications/n1/action', 'Отметили — вы уже на встрече.'],
  ['here', { activityId: 'a1' }, '/activities/a1/checkins', 'Отметили — вы уже на встрече.'],
  ['here', {}, null, FAILED],
  ['on_way', { id: 'n1' }, '/notifications/n1/action', 'Хорошо, ждём вас.'],
  ['on_way', { activityId: 'a1' }, null, UNSENT],
  ['soon', { id: 'n1' }, '/notifications/n1/action', 'Хорошо, ждём через 5–10 минут.'],
  ['soon', { activityId: 'a1' }, null, UNSENT],
  ['going', { activity_id: 'a1' }, '/activities/a1/confirm', 'Отлично, вас ждут.'],
  ['cant_go', { activityId: 'a1' }, '/activities/a1/leave', 'Место отдано — спасибо, что предупредили.'],
  ['going', {}, null, null],
])('the button "%s" with %j', async (action, data, call, reply) => {
  const navigate = jest.fn()
  const sent = await sentBy(handleNotificationResponse({ action, data }, navigate))
  expect(sent.reply).toBe(reply)
  // Compares the whole list, so a second request would fail the row, too.
  expect(sent.calls.map(([path]) => path)).toEqual(call ? [call] : [])
  expect(navigate).not.toHaveBeenCalled()
})

// Only this way adds the method; the body tells the service that the check-in came from a push.
test('a check-in by the phone’s own reminder names its way', async () => {
  const { calls } = await sentBy(handleNotificationResponse({ action: 'here', data: { activityId: 'a1' } }, jest.fn()))
  expect(calls).toEqual([['/activities/a1/checkins', '{"method":"push"}']])
})

// Shown 23 hours after sending and pressed 2 hours later, the button is 25 hours old, past the
// limit of 24. The meeting opens instead, and nobody loses a seat.
test('a button on a push that came late answers only for a day from when it was sent', async () => {
  const fields = { vlPresent: 1, title: 'Вы придёте?', categoryId: 'meeting-confirm', activityId: 'a1' }
  const shownAtMs = Date.now()
  // Must run before the clock is moved: at 25 hours this would give null, as the push is good for
  // a day. It also puts the time of sending into `data`.
  const { data } = localFromTaskPayload({ data: fields, sentTime: shownAtMs - 23 * HOUR_MS })!
  const navigate = jest.fn()
  const clock = jest.spyOn(Date, 'now').mockReturnValue(shownAtMs + 2 * HOUR_MS)
  // By this `sentAtMs` the press would be just 2 hours late; the one in `data` has to win.
  const press = handleNotificationResponse({ action: 'cant_go', data, sentAtMs: shownAtMs }, navigate)
  expect((await sentBy(press)).calls).toEqual([])
  expect(navigate.mock.calls).toEqual([['/activity/a1']])
  clock.mockRestore()
})

// The refusal means that the wanted state is already there, so it gets the same words as a
// success. The two rows take the two ways: by the notification and by the activity.
test.each([{ id: 'n1' }, { activityId: 'a1' }])('whoever had checked in before is there, by %j, too', async data => {
  requests.next({ status: 409, text: '{"error":{"code":"ALREADY_CHECKED_IN"}}' })
  const { reply } = await sentBy(handleNotificationResponse({ action: 'here', data }, jest.fn()))
  expect(reply).toBe('Отметили — вы уже на встрече.')
})

test('an answer that does not get through says so', async () => {
  // Three in a row, so that repeated tries meet a failure as well.
  requests.next({ status: 500 }, { status: 500 }, { status: 500 })
  const { reply } = await sentBy(handleNotificationResponse({ action: 'here', data: { id: 'n1' } }, jest.fn()))
  expect(reply).toBe(FAILED)
})

// One break is queued. `going` is sent again and the second try gets through; `on_way` stops after
// the first, though the service may have had it.
test.each([
  ['going', 'Отлично, вас ждут.', 2],
  // The host would be told twice.
  ['on_way', FAILED, 1],
])('the button "%s" whose reply got lost says «%s»', async (action, words, tries) => {
  requests.next({ breaks: 'before headers' })
  const { reply, calls } = await sentBy(handleNotificationResponse({ action, data: { id: 'n1' } }, jest.fn()))
  expect([reply, calls.length]).toEqual([words, tries])
})

test.each([
  [{ id: 'n1' }, true],
  [{ id: 'n1', activityId: 'a1' }, false],
])('after an answer to %j nobody knows which meeting of the week has changed: %s', async (data, isStale) => {
  // The mark outlives a test, so one left by earlier answers is taken off first; the second call
  // then speaks for this answer alone.
  consumeFeedStale()
  await handleNotificationResponse({ action: 'cant_go', data }, jest.fn())
  expect(consumeFeedStale()).toBe(isStale)
})

// The type is compared in lower case and may outrank the activity. A link of the app's own scheme
// leads even for an unknown type, with spaces and extra slashes dropped; an `https` one is passed
// over for the activity. A link without a path opens nothing.
test.each([
  [{ type: 'CIRCLE_REQUEST', activityId: 'a1' }, '/circle'],
  [{ type: 'circle_accepted', userId: 'u1' }, '/user/u1'],
  [{ type: 'promise_made', activityId: 'a1', userId: 'u1' }, '/promises'],
  [{ type: 'bill_created', activityId: 'a1', deepLink: 'vl-app://bills/a1' }, '/bills/a1'],
  [{ type: 'bill_of_a_newer_kind', activityId: 'a1', deepLink: 'vl-app://bills/a1' }, '/bills/a1'],
  [{ type: 'bill_created', activityId: 'a1', deepLink: 'https://bills/a1' }, '/activity/a1'],
  [{ type: 'join_request', activityId: 'a1' }, '/activity/a1/requests'],
  [{ type: 'message', activityId: 'a1', threadId: 't1' }, '/activity/a1'],
  [{ type: 'message', thread_id: 't1' }, '/thread/t1'],
  [{ deepLink: ' vl-app:///community/7 ' }, '/community/7'],
  [{ deepLink: 'vl-app:///' }, null],
  [{}, null],
])('a tap on %j opens %s', async (data, route) => {
  const navigate = jest.fn()
  expect(await handleNotificationResponse({ action: null, data }, navigate)).toBeNull()
  expect(navigate.mock.calls).toEqual(route ? [[route]] : [])
})
