/** The queue and the state of live location in the browser's own database: they outlive a reload, and tabs share them. */
import { finished } from './indexedDb'
import type { LocationTables, QueuedPoint } from './locationTypes'

const QUEUE = 'location_queue'
const STATE = 'location_state'

let opening: Promise<IDBDatabase> | undefined

function open(): Promise<IDBDatabase> {
  const request = indexedDB.open('vl-location.db')
  request.onupgradeneeded = () => {
    // The id is written into the point itself by the key path, which is why `enqueue` takes a
    // point without one.
    request.result.createObjectStore(QUEUE, { keyPath: 'id', autoIncrement: true })
    // Without a key path the values are plain texts, so each `put` has to name its key.
    request.result.createObjectStore(STATE)
  }
  return finished(request)
}

/** One connection for the page. A failed opening is not kept. */
const getDb = (): Promise<IDBDatabase> =>
  (opening ??= open().catch(error => {
    opening = undefined
    throw error
  }))

/** Does the work as one transaction, and answers once that is through. */
async function withTable<T>(name: string, work: (table: IDBObjectStore) => T | Promise<T>): Promise<T> {
  const transaction = (await getDb()).transaction(name, 'readwrite')
  // A transaction commits by itself once no request is pending, so `work` may await only requests
  // of its own table. A failed `put` or `delete` that nobody awaits still aborts the transaction,
  // and so reaches the caller here.
  const committed = new Promise((resolve, reject) => {
    transaction.oncomplete = resolve
    transaction.onabort = () => reject(transaction.error)
  })
  const [result] = await Promise.all([work(transaction.objectStore(name)), committed])
  return result
}

/**
 * Both requests answer in ascending key order within one transaction, so a key and its value share
 * an index.
 */
async function entriesOf(table: IDBObjectStore, range?: IDBKeyRange): Promise<[string, string][]> {
  const [keys, values] = await Promise.all([finished(table.getAllKeys(range)), finished(table.getAll(range))])
  return keys.map((key, index) => [String(key), values[index]])
}

const beginningWith = (prefix: string): IDBKeyRange => IDBKeyRange.bound(prefix, `${prefix}\uFFFF`)

const pointsOf = (table: IDBObjectStore, limit?: number) => finished<QueuedPoint[]>(table.getAll(null, limit))

export const locationTables: LocationTables = {
  readState: async () => Object.fromEntries(await withTable(STATE, entriesOf)),

  writeState: values =>
    withTable(STATE, table => Object.entries(values).forEach(([key, value]) => table.put(value, key))),

  deleteState: keys => withTable(STATE, table => keys.forEach(key => table.delete(key))),

  addToCounter: (key, amount) =>
    withTable(STATE, async table => {
      // A missing or unreadable count starts at 0. With "5" stored, an amount of 2 writes "7".
      const count = Number(await finished(table.get(key))) || 0
      table.put(String(count + amount), key)
    }),

  shiftStats: () =>
    withTable(STATE, async table => {
      // Read before anything is deleted. The old "prev_" keys must go before the new ones are
      // written: with stat_a=4, prev_a=9 and prev_b=1, only prev_a=4 is left.
      const stats = await entriesOf(table, beginningWith('stat_'))
      table.delete(beginningWith('prev_'))
      for (const [key, value] of stats) table.put(value, key.replace('stat_', 'prev_'))
      table.delete(beginningWith('stat_'))
    }),

  enqueue: point => withTable(QUEUE, table => void table.add(point)),

  // A browser records its points in the order of their times.
  measureQueue: () =>
    withTable(QUEUE, async table => {
      // The first point by id counts as the oldest; an empty queue has none and answers null.
      const [count, [oldest]] = await Promise.all([finished(table.count()), pointsOf(table, 1)])
      return { count, oldestAt: oldest?.recordedAt ?? null }
    }),

  firstPoints: limit => withTable(QUEUE, table => pointsOf(table, limit)),

  deletePoints: ids => withTable(QUEUE, table => ids.forEach(id => table.delete(id))),

  deletePointsOf: activityId =>
    withTable(QUEUE, async table => {
      for (const point of await pointsOf(table)) if (point.activityId === activityId) table.delete(point.id)
    }),

  async clear() {
    for (const name of [QUEUE, STATE]) await withTable(name, table => void table.clear())
  },
}
