/**
 * The last JSON that screens and services loaded or own, under a key of theirs, in the local database.
 * Calls take effect in the order in which they were made.
 * Nothing here ever fails for the caller: what can't be read is missing, what can't be written is dropped.
 */
import { openDatabaseAsync, type SQLiteDatabase } from 'expo-sqlite'

import { createQueue } from '../async/inOrder'

export const DATABASE_NAME = 'vl-app.db'

let opening: Promise<SQLiteDatabase> | undefined

async function openCache(): Promise<SQLiteDatabase> {
  const database = await openDatabaseAsync(DATABASE_NAME, { useNewConnection: true })
  // Live location writes to the same file through a connection of its own: wait for it instead of failing.
  await database.execAsync(`
    PRAGMA busy_timeout = 5000;
    CREATE TABLE IF NOT EXISTS cache (key TEXT PRIMARY KEY NOT NULL, json TEXT NOT NULL, ts INTEGER NOT NULL);
  `)
  return database
}

/** Opened once for the process; a failed opening stays failed. */
const cacheDatabase = (): Promise<SQLiteDatabase> => (opening ??= openCache())

const inOrder = createQueue()

/** A statement takes several trips to a pool of threads: left alone, a read could overtake the write before it. */
const withDatabase = <T>(work: (database: SQLiteDatabase) => Promise<T>): Promise<T> =>
  inOrder(async () => work(await cacheDatabase()))

const parse = (json = 'null'): unknown => {
  try {
    return JSON.parse(json)
  } catch {
    return null
  }
}

/** All in one statement, since the trips of each add up. */
export async function cacheGetAll(keys: string[]): Promise<unknown[]> {
  const sql = `SELECT key, json FROM cache WHERE key IN (${keys.map(() => '?').join()})`
  const rows = await withDatabase(database => database.getAllAsync<{ key: string; json: string }>(sql, keys)).catch(
    () => [],
  )
  return keys.map(key => parse(rows.find(row => row.key === key)?.json))
}

export const cacheGet = async <T>(key: string): Promise<T | null> => (await cacheGetAll([key]))[0] as T | null

export async function cacheSet(key: string, value: unknown): Promise<void> {
  try {
    const json = JSON.stringify(value)
    await withDatabase(database =>
      database.runAsync('INSERT OR REPLACE INTO cache (key, json, ts) VALUES (?, ?, ?)', key, json, Date.now()),
    )
  } catch {}
}

export const cacheKeys = (): Promise<string[]> =>
  withDatabase(database => database.getAllAsync<{ key: string }>('SELECT key FROM cache')).then(
    rows => rows.map(({ key }) => key),
    () => [],
  )

/** Empties everything of the user's in the local database; tables of live location may not exist yet. */
export const wipeLocalData = (): Promise<void> =>
  withDatabase(async database => {
    await database.runAsync('DELETE FROM cache')
    await database.runAsync('DELETE FROM location_queue').catch(() => {})
    await database.runAsync('DELETE FROM location_state').catch(() => {})
  }).catch(() => {})
