/**
 * The browser's side of the cache, over its own database: it opens faster than SQLite would, and for every tab.
 * Nothing here ever fails for the caller: what can't be read is missing, what can't be written is dropped.
 */
import { finished } from './indexedDb'
import { locationTables } from './locationTables'

const DATABASE_NAME = 'vl-app.db'
const TABLE = 'cache'

let opening: Promise<IDBDatabase> | undefined

function openCache(): Promise<IDBDatabase> {
  const request = indexedDB.open(DATABASE_NAME)
  request.onupgradeneeded = () => request.result.createObjectStore(TABLE)
  return finished(request)
}

/** Opened once for the page; a failed opening stays failed. */
const cacheTable = async (mode: IDBTransactionMode): Promise<IDBObjectStore> =>
  (await (opening ??= openCache())).transaction(TABLE, mode).objectStore(TABLE)

export async function cacheGet<T>(key: string): Promise<T | null> {
  try {
    const table = await cacheTable('readonly')
    const json = await finished<string | undefined>(table.get(key))
    return json === undefined ? null : (JSON.parse(json) as T)
  } catch {
    return null
  }
}

export const cacheGetAll = (keys: string[]): Promise<unknown[]> => Promise.all(keys.map(cacheGet))

export async function cacheSet(key: string, value: unknown): Promise<void> {
  try {
    const json = JSON.stringify(value)
    const table = await cacheTable('readwrite')
    await finished(table.put(json, key))
  } catch {}
}

export async function cacheKeys(): Promise<string[]> {
  try {
    const table = await cacheTable('readonly')
    return (await finished(table.getAllKeys())).map(String)
  } catch {
    return []
  }
}

export async function wipeLocalData(): Promise<void> {
  try {
    const table = await cacheTable('readwrite')
    await finished(table.clear())
  } catch {}
  await locationTables.clear().catch(() => {})
}
