import { cacheGet, cacheSet } from './cache'
import { forgetCopies } from './copies'

test.each([
  ['feed', null],
  ['chat.v3', null],
  ['chat:a:7', null],
  ['copy:places', null],
  ['outbox:chat:a:7', 'kept'],
  ['me', 'kept'],
  ['user-prefs', 'kept'],
  ['feedHidden', 'kept'],
])('after the copies are forgotten, %s holds %s', async (key, left) => {
  await cacheSet(key, 'kept')
  await forgetCopies()
  expect(await cacheGet(key)).toBe(left)
})
