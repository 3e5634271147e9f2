/**
 * The last JSON that screens and services loaded or own, under a key of theirs, in the local database.
 * Nothing here ever fails for the caller: what can't be read is missing, what can't be written is dropped.
 */
import { openDatabaseAsync, type SQLiteDatabase } from 'expo-sqlite'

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

export async function cacheGet<T>(key: string): Promise<T | null> {
  try {
    const database = await cacheDatabase()
    const row = await database.getFirstAsync<{ json: string }>('SELECT json FROM cache WHERE key = ?', key)
    return row ? (JSON.parse(row.json) as T) : null
  } catch {
    return null
  }
}

export async function cacheSet(key: string, value: unknown): Promise<void> {
  try {
    const database = await cacheDatabase()
    await database.runAsync(
      'INSERT OR REPLACE INTO cache (key, json, ts) VALUES (?, ?, ?)',
      key,
      JSON.stringify(value),
      Date.now(),
    )
  } catch {}
}

/** Empties everything of the user's in the local database; tables of live location may not exist yet. */
export async function wipeLocalData(): Promise<void> {
  try {
    const database = await cacheDatabase()
    await database.runAsync('DELETE FROM cache')
    await database.runAsync('DELETE FROM location_queue').catch(() => {})
    await database.runAsync('DELETE FROM location_state').catch(() => {})
  } catch {}
}
