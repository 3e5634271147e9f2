/*
 * Checks how a written record is recognised in what the service later returns, and how long the
 * search for a lost answer may take.
 */
import { delay } from '../async/waiting'
import { ApiError } from './api'
import { holds, whatBecameOf } from './whatBecameOf'

const WRITTEN = {
  title: 'Кофе',
  purpose: null,
  requiresApproval: false,
  interestTags: [],
  startsAt: '2026-03-14T16:00:00.000Z',
}

// Times are compared by their moment: 19:00 at +03:00 is 16:00 UTC, so it matches.
test.each([
  [{ startsAt: '2026-03-14T16:00:00Z' }, true],
  [{ startsAt: '2026-03-14T19:00:00+03:00' }, true],
  [{ startsAt: '2026-03-14T16:30:00Z' }, false],
  [{ title: 'Чай' }, false],
  [{ requiresApproval: true }, false],
  [{ interestTags: ['кофе'] }, false],
])('a record with %j is the one that was written: %s', (fields, isSame) => {
  // What is null, false or empty is left out.
  const record = { id: '1', title: 'Кофе', startsAt: WRITTEN.startsAt, ...fields }
  expect(holds(record, WRITTEN)).toBe(isSame)
})

test('a call that broke off early leaves its time to the look: the line is slow', async () => {
  jest.useFakeTimers()
  const lost = Promise.reject(new ApiError({ status: 0, code: 'NETWORK', message: 'Нет соединения с сервером' }))
  const found = whatBecameOf(lost, () => delay(6000).then(() => 'done'))
  // The call fails at once and leaves its time to the look, capped at GET_TIMEOUT_MS; six seconds
  // fit into that.
  await jest.advanceTimersByTimeAsync(6000)
  await expect(found).resolves.toBe('done')
  jest.useRealTimers()
})
