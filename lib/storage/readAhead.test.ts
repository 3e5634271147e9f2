/*
 * Stores a value and reads it ahead before each test, then checks that the early read is handed
 * out once and that a device wipe drops it along with the cache.
 */
import { wipeDevice } from '../account/deviceWipe'
import { cacheSet } from './cache'
import { readAhead, takeStored } from './readAhead'

beforeEach(async () => {
  await cacheSet('feed', 'at the start')
  readAhead(['feed'])
})

test('what was read ahead is given once, and later writes count after that', async () => {
  expect(await takeStored('feed')).toBe('at the start')
  await cacheSet('feed', 'newer')
  expect(await takeStored('feed')).toBe('newer')
})

test('the next user gets nothing that was read ahead for the last one', async () => {
  await wipeDevice()
  expect(await takeStored('feed')).toBeNull()
})
