import { openDatabaseAsync } from 'expo-sqlite'

import { cacheGet, cacheSet, wipeLocalData } from './cache'

/** As on a phone, a write takes longer than a read. */
jest.mock('expo-sqlite', () => {
  const sqlite = jest.requireActual<typeof import('@/test/sqlite')>('expo-sqlite')
  return {
    async openDatabaseAsync(name: string) {
      const database = await sqlite.openDatabaseAsync(name)
      const runAsync: typeof database.runAsync = async (...statement) => {
        await new Promise(resolve => setTimeout(resolve, 5))
        return database.runAsync(...statement)
      }
      return { ...database, runAsync }
    },
  }
})

test('calls that nobody waits for keep their order', async () => {
  void cacheSet('outbox', ['Привет'])
  const beforeWipe = cacheGet('outbox')
  void wipeLocalData()
  expect(await Promise.all([beforeWipe, cacheGet('outbox')])).toEqual([['Привет'], null])
})

test('keeps the last value of a key, null included', async () => {
  expect(await cacheGet('never written')).toBeNull()
  await cacheSet('feed', { items: [1] })
  await cacheSet('feed', { items: [2] })
  expect(await cacheGet('feed')).toEqual({ items: [2] })
  await cacheSet('feed', null)
  expect(await cacheGet('feed')).toBeNull()
})

test('reads a broken value as missing', async () => {
  const database = await openDatabaseAsync('vl-app.db')
  await database.runAsync("INSERT OR REPLACE INTO cache VALUES ('broken', '{', 0)")
  expect(await cacheGet('broken')).toBeNull()
})

test('wipes with and without the tables of live location', async () => {
  await cacheSet('me', 1)
  await wipeLocalData()
  expect(await cacheGet('me')).toBeNull()

  const database = await openDatabaseAsync('vl-app.db')
  await database.execAsync('CREATE TABLE location_queue (id INTEGER); CREATE TABLE location_state (key TEXT)')
  await database.execAsync('INSERT INTO location_queue VALUES (1); INSERT INTO location_state VALUES (1)')
  await wipeLocalData()
  expect(await database.getAllAsync('SELECT id FROM location_queue UNION SELECT key FROM location_state')).toEqual([])
})
