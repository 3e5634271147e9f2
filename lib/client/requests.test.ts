/*
 * Checks that ids made within one frozen millisecond still differ, and that beginning a request
 * outdates the earlier one of the same starter.
 */
import { createLatestOnly, newClientMessageId } from './requests'

test('ids of one moment differ in their random part only', () => {
  jest.useFakeTimers({ now: 1_700_000_000_000 })
  const ids = Array.from({ length: 100 }, newClientMessageId)
  expect(ids.every(id => /^1700000000000-[\da-z]{8}$/.test(id))).toBe(true)
  expect(new Set(ids).size).toBe(100)
  jest.useRealTimers()
})

test('only the latest request of a starter counts', () => {
  const [begin, beginOther] = [createLatestOnly(), createLatestOnly()]
  const isFirstLatest = begin()
  expect(isFirstLatest()).toBe(true)
  const isSecondLatest = begin()
  // Another starter keeps its own count, so this call leaves the second request the latest.
  beginOther()
  expect([isFirstLatest(), isSecondLatest()]).toEqual([false, true])
})
