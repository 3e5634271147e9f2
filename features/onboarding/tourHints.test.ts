import { cacheGet, cacheSet, wipeLocalData } from '@/lib/storage/cache'

import { deferTour, takeTourSpot } from './tourHints'

const KEY = 'tour-deferred'

beforeEach(wipeLocalData)

test('gives each spot once', async () => {
  await deferTour()
  expect(await takeTourSpot('bill')).toBe(true)
  expect(await takeTourSpot('bill')).toBe(false)
  expect(await cacheGet(KEY)).toEqual(['chat', 'circle'])

  await deferTour()
  expect(await takeTourSpot('bill')).toBe(true)
})

test.each([
  ['nothing was ever deferred', null, false, null],
  ['the spot is no longer on the list', ['bill'], false, ['bill']],
  ['it is the last one', ['chat'], true, []],
  ['it is there twice', ['chat', 'bill', 'chat'], true, ['bill']],
  ['what is stored is no list', { chat: true }, false, { chat: true }],
])('when %s', async (_case, stored, shown, left) => {
  if (stored) await cacheSet(KEY, stored)
  expect(await takeTourSpot('chat')).toBe(shown)
  expect(await cacheGet(KEY)).toEqual(left)
})
