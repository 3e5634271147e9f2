/** The queue and the state of live location, in the local database. They are all that its task shares with screens. */
import { openDatabaseAsync, type SQLiteBindValue, type SQLiteDatabase } from 'expo-sqlite'

import { DATABASE_NAME } from './cache.native'
import type { LocationTables, QueuedPoint } from './locationTypes'

/** Android lets go of a connection with the screens that opened it, while the task runs on. */
const RELEASED = /already released|shared object/i

let opening: Promise<SQLiteDatabase> | undefined

async function open(): Promise<SQLiteDatabase> {
  const database = await openDatabaseAsync(DATABASE_NAME, { useNewConnection: true })
  await database.execAsync(`
    PRAGMA busy_timeout = 5000;
    CREATE TABLE IF NOT EXISTS location_queue (
      id INTEGER PRIMARY KEY AUTOINCREMENT,
      activity_id TEXT NOT NULL,
      lat REAL NOT NULL,
      lng REAL NOT NULL,
      accuracy_m REAL,
      speed_ms REAL,
      heading_deg REAL,
      recorded_at INTEGER NOT NULL
    );
    CREATE INDEX IF NOT EXISTS location_queue_activity_idx ON location_queue (activity_id, id);
    CREATE TABLE IF NOT EXISTS location_state (key TEXT PRIMARY KEY NOT NULL, value TEXT);
  `)
  return database
}

/** One connection for the process. A failed opening is not kept. */
const getDb = (): Promise<SQLiteDatabase> =>
  (opening ??= open().catch(error => {
    opening = undefined
    throw error
  }))

async function withDatabase<T>(work: (database: SQLiteDatabase) => Promise<T>): Promise<T> {
  const opened = getDb()
  try {
    return await work(await opened)
  } catch (error) {
    if (!RELEASED.test(String(error))) throw error
    // Somebody else may have opened it anew meanwhile.
    if (opening === opened) opening = undefined
    return work(await getDb())
  }
}

const select = <Row>(sql: string, values: SQLiteBindValue[] = []): Promise<Row[]> =>
  withDatabase(database => database.getAllAsync<Row>(sql, values))

const run = (sql: string, values: SQLiteBindValue[] = []): Promise<void> =>
  withDatabase(async database => void (await database.runAsync(sql, values)))

const slotsFor = (values: unknown[], slot = '?'): string => values.map(() => slot).join(', ')

export const locationTables: LocationTables = {
  async readState() {
    const rows = await select<{ key: string; value: string }>('SELECT * FROM location_state WHERE value IS NOT NULL')
    return Object.fromEntries(rows.map(({ key, value }) => [key, value]))
  },

  writeState(values) {
    const rows = Object.entries(values)
    return run(`INSERT OR REPLACE INTO location_state (key, value) VALUES ${slotsFor(rows, '(?, ?)')}`, rows.flat())
  },

  deleteState: keys => run(`DELETE FROM location_state WHERE key IN (${slotsFor(keys)})`, keys),

  // As a text: numbers are bound as fractions, and 7 would be stored as "7.0".
  addToCounter: (key, amount) =>
    run(
      `INSERT INTO location_state (key, value) VALUES (?, ?)
       ON CONFLICT (key) DO UPDATE SET value = CAST(CAST(value AS INTEGER) + CAST(excluded.value AS INTEGER) AS TEXT)`,
      [key, String(amount)],
    ),

  // GLOB, since LIKE takes "_" for any character.
  async shiftStats() {
    const steps = [
      `DELETE FROM location_state WHERE key GLOB 'prev_*'`,
      `INSERT OR REPLACE INTO location_state (key, value)
       SELECT 'prev_' || substr(key, 6), value FROM location_state WHERE key GLOB 'stat_*'`,
      `DELETE FROM location_state WHERE key GLOB 'stat_*'`,
    ]
    for (const step of steps) await run(step).catch(() => {})
  },

  enqueue: ({ activityId, lat, lng, accuracyM, speedMs, headingDeg, recordedAt }) =>
    run(
      `INSERT INTO location_queue (activity_id, lat, lng, accuracy_m, speed_ms, heading_deg, recorded_at)
       VALUES (?, ?, ?, ?, ?, ?, ?)`,
      [activityId, lat, lng, accuracyM, speedMs, headingDeg, recordedAt],
    ),

  async measureQueue() {
    const [size] = await select<{ count: number; oldestAt: number | null }>(
      'SELECT COUNT(*) AS count, MIN(recorded_at) AS oldestAt FROM location_queue',
    )
    return size!
  },

  firstPoints: limit =>
    select<QueuedPoint>(
      `SELECT id, activity_id AS activityId, lat, lng, accuracy_m AS accuracyM, speed_ms AS speedMs,
              heading_deg AS headingDeg, recorded_at AS recordedAt
       FROM location_queue ORDER BY id LIMIT ?`,
      [limit],
    ),

  deletePoints: ids => run(`DELETE FROM location_queue WHERE id IN (${slotsFor(ids)})`, ids),

  deletePointsOf: activityId => run('DELETE FROM location_queue WHERE activity_id = ?', [activityId]),

  async clear() {
    await run('DELETE FROM location_queue')
    await run('DELETE FROM location_state')
  },
}
