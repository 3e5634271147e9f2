/*
 * Runs prefill against the test service, where single requests can be held or refused, to see
 * which start and which series a repeat gets. The cases cover a draft that never arrives, a series
 * that is readable, unreadable or gone, and one that has been stopped. Each test signs in first,
 * since the requests are made as that user.
 */
import { stopSeries } from '@/lib/activities/after/recaps'
import { pickOf } from '@/lib/activities/create/times'
import { WEEK_MS } from '@/lib/durations'
import type { Series } from '@/lib/records'
import { meetingId, useTestService } from '@/test/service'
import { toasts } from '@/test/steps'

import { prefill } from './prefill'

const service = useTestService()

test('a line that swallows requests keeps nobody waiting for a draft', async () => {
  await service.signInAs('masha')
  const release = service.hold('GET /activities/*/repeat-draft')
  jest.useFakeTimers({ doNotFake: ['nextTick', 'setImmediate', 'Date'] })
  // The filling has to start after the timers are faked, so that its limit runs on the faked
  // clock; advancing by 5000 ms then reaches DRAFT_LIMIT_MS at once. The start comes from the
  // address and so survives without a draft.
  const filling = prefill({ repeatOf: meetingId('pasta'), startsAt: '2099-03-14T19:00' })
  await jest.advanceTimersByTimeAsync(5000)
  jest.useRealTimers()
  expect(await filling).toEqual({ day: '2099-03-14', time: { h: 19, m: 0 } })
  expect(toasts()).toEqual([expect.stringContaining('Не удалось подставить')])
  release()
})

// An unreadable series puts the earliest start a week from now, which also passes the next
// meeting. A 404 means that no series is left, so the repeat may take the very slot of that
// meeting.
test.each([
  ['after the next meeting of its series', 200, WEEK_MS],
  ['after it, too, while the series can’t be read', 503, WEEK_MS],
  ['at the chosen date once there is no series any more', 404, 0],
])('a repeat comes %s', async (_when, status, later) => {
  await service.signInAs('timur')
  const id = meetingId('beg 0')
  const { series } = await service.act<{ series: Series }>('timur', `GET /activities/${id}/series`)
  const next = Date.parse(series.next!.startsAt)
  const when = pickOf(next + later)
  if (status !== 200) service.refuse('GET /activities/*/series', { status })
  expect(await prefill({ repeatOf: id })).toMatchObject(when)
  // A start given in the address is moved on past the series' next meeting just like the draft's
  // own.
  expect(await prefill({ repeatOf: id, startsAt: new Date(next).toISOString() })).toMatchObject(when)
})

test('a repeat belongs to its series only until that is stopped', async () => {
  await service.signInAs('timur')
  const id = meetingId('beg 0')
  expect(await prefill({ repeatOf: id })).toMatchObject({ seriesId: expect.any(String) })
  await stopSeries(id)
  expect(await prefill({ repeatOf: id })).toMatchObject({ seriesId: null })
})
