/** The phone's SQLite module over a real SQLite: databases live in memory under their file name, shared by connections. */
import Database from 'better-sqlite3'
import { mkdtempSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'

const folder = mkdtempSync(join(tmpdir(), 'app-database-'))

export async function openDatabaseAsync(name: string) {
  const database = new Database(join(folder, name))
  type Values = (string | number | null)[]
  return {
    execAsync: async (sql: string) => void database.exec(sql),
    runAsync: async (sql: string, ...values: Values) => {
      const { changes, lastInsertRowid } = database.prepare(sql).run(...values.flat())
      return { changes, lastInsertRowId: Number(lastInsertRowid) }
    },
    getFirstAsync: async (sql: string, ...values: Values) => database.prepare(sql).get(...values.flat()) ?? null,
    getAllAsync: async (sql: string, ...values: Values) => database.prepare(sql).all(...values.flat()),
    withTransactionAsync: async (work: () => Promise<void>) => {
      database.exec('BEGIN')
      try {
        await work()
        database.exec('COMMIT')
      } catch (error) {
        database.exec('ROLLBACK')
        throw error
      }
    },
    closeAsync: async () => void database.close(),
  }
}
