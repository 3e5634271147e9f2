/** The phone's SQLite module over a real SQLite: databases live in memory, and all who open a name share one. */
import Database from 'better-sqlite3'

const databases = new Map<string, Database.Database>()

export async function openDatabaseAsync(name: string) {
  const database = databases.get(name) ?? new Database(':memory:')
  databases.set(name, database)
  type Values = (string | number | null)[]
  return {
    execAsync: async (sql: string) => void database.exec(sql),
    runAsync: async (sql: string, ...values: Values) => {
      const { changes, lastInsertRowid } = database.prepare(sql).run(...values.flat())
      return { changes, lastInsertRowId: Number(lastInsertRowid) }
    },
    getFirstAsync: async (sql: string, ...values: Values) => database.prepare(sql).get(...values.flat()) ?? null,
    getAllAsync: async (sql: string, ...values: Values) => database.prepare(sql).all(...values.flat()),
  }
}
