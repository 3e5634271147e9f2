/*
 * Sends POST writes through the change notifier and checks which paths leave the one-shot mark
 * set.
 */
import { beginWrite } from '../../client/changes'
import { consumeFeedStale, markFeedStale } from './stale'

test('the mark is used up once', () => {
  markFeedStale()
  expect([consumeFeedStale(), consumeFeedStale()]).toEqual([true, false])
})

test.each([
  ['/activities', true],
  ['/activities/7', true],
  ['/activities/7/series', true],
  ['/me/blocks/2', true],
  ['/activities/7/join', false],
  ['/activities/7/members/2/approve', false],
  ['/activities/7/photos', false],
  ['/messages', false],
])('%s: %s', (path, expected) => {
  // The mark is module state shared by the rows, so one left over must be used up before the
  // write.
  consumeFeedStale()
  beginWrite({ method: 'POST', path })()
  expect(consumeFeedStale()).toBe(expected)
})
