import { beginWrite } from '../../client/changes'
import { changeOnCard, consumeFeedStale, markFeedStale } from './stale'

test('the mark is used up once', () => {
  markFeedStale()
  expect([consumeFeedStale(), consumeFeedStale()]).toEqual([true, false])
})

function isStaleAfter(path: string): boolean {
  consumeFeedStale()
  beginWrite({ method: 'POST', path })()
  return consumeFeedStale()
}

test.each([
  ['/activities', true],
  ['/activities/7', true],
  ['/activities/7/leave', true],
  ['/activities/7/members/2/approve', true],
  ['/me/blocks/2', true],
  ['/activities/7/photos', false],
  ['/activities/7/invitations', false],
  ['/messages', false],
])('%s: %s', (path, expected) => {
  expect(isStaleAfter(path)).toBe(expected)
})

test('a press on a card of the feed shows there already', async () => {
  expect(await changeOnCard('7', async () => isStaleAfter('/activities/7/join'))).toBe(false)
  expect(isStaleAfter('/activities/7/join')).toBe(true)
})
