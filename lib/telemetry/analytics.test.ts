/*
 * Sends usage events through faked requests and reads back their bodies, next to direct checks of
 * the throttle, the push types and the duration buckets. Sending is deferred, so the clock is
 * advanced, if only by 0 ms, before the requests are looked at. The throttle's memory outlasts a
 * test, which is why each test uses activity ids of its own.
 */
import { fakeRequests } from '@/test/fakeRequests'

import { MINUTE_MS } from '../durations'
import {
  bucketDuration,
  hintActivityViewSource,
  pushTypeForAnalytics,
  throttleGate,
  trackActivityViewed,
  trackAppOpened,
} from './analytics'

test('counts an opening once in half an hour, and each activity by itself', async () => {
  jest.useFakeTimers()
  const requests = fakeRequests()
  trackAppOpened('android', true)
  trackActivityViewed('a')
  trackActivityViewed('b')
  await jest.advanceTimersByTimeAsync(10 * MINUTE_MS)
  trackAppOpened('android', false)
  trackActivityViewed('a')
  // 30 minutes after the first opening the window is over; the one at 10 minutes was dropped and
  // did not extend it.
  await jest.advanceTimersByTimeAsync(20 * MINUTE_MS)
  trackAppOpened('android', false)
  await jest.advanceTimersByTimeAsync(0)
  expect(requests.sent.map(({ body }) => JSON.parse(body!))).toEqual([
    { type: 'AppOpened', platform: 'android', coldStart: true },
    { type: 'ActivityViewed', activityId: 'a', source: 'other' },
    { type: 'ActivityViewed', activityId: 'b', source: 'other' },
    { type: 'AppOpened', platform: 'android', coldStart: false },
  ])
  jest.useRealTimers()
})

test('a hint serves the next view only, even one that is not counted', async () => {
  jest.useFakeTimers()
  const requests = fakeRequests()
  hintActivityViewSource('push')
  // A view without an id is not sent but still uses up the hint, so "c" counts as "other".
  trackActivityViewed('')
  trackActivityViewed('c')
  hintActivityViewSource('feed')
  trackActivityViewed('d')
  await jest.advanceTimersByTimeAsync(0)
  expect(requests.sent.map(({ body }) => JSON.parse(body!).source)).toEqual(['other', 'feed'])
  jest.useRealTimers()
})

test('the window ends on the millisecond', () => {
  const passed = new Map([['app', 0]])
  expect(throttleGate(passed, 'app', 1_799_999)).toBe(false)
  expect(throttleGate(passed, 'app', 1_800_000)).toBe(true)
  expect(passed.get('app')).toBe(1_800_000)
})

test.each([
  [' Bill_Paid ', 'bill_paid'],
  ['', 'unknown'],
  ['2fast', 'unknown'],
  ['a'.repeat(40), 'a'.repeat(40)],
  ['a'.repeat(41), 'unknown'],
])('the push type %j counts as %s', (type, name) => {
  expect(pushTypeForAnalytics(type)).toBe(name)
})

// Each limit belongs to the longer bucket: 4999 ms are under 5 s, 5000 ms are not.
test.each([
  [4999, 'under5s'],
  [5000, 'under15s'],
  [15_000, 'under60s'],
  [60_000, 'over60s'],
])('%d ms fall into %s', (ms, bucket) => {
  expect(bucketDuration(ms)).toBe(bucket)
})
