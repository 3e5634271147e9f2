/** A look into the device, behind the screens. */
import type { Page } from 'playwright-core'

import { until } from './time'

/** The rows of every table of every database, by the table's name, each as its key and its value. */
const readTables = (page: Page): Promise<Record<string, string[]>> =>
  page.evaluate(async () => {
    const tables: Record<string, string[]> = {}
    for (const { name } of await indexedDB.databases()) {
      const opening = indexedDB.open(name!)
      await new Promise(resolve => opening.addEventListener('success', resolve))
      for (const table of Array.from(opening.result.objectStoreNames)) {
        const store = opening.result.transaction(table).objectStore(table)
        const [keys, values] = [store.getAllKeys(), store.getAll()]
        await new Promise(resolve => store.transaction.addEventListener('complete', resolve))
        tables[table] = keys.result.map((key, row) => `${key} = ${JSON.stringify(values.result[row])}`)
      }
      opening.result.close()
    }
    return tables
  })

export const rowsIn = async (page: Page, table: 'location_queue' | 'location_state'): Promise<number> =>
  (await readTables(page))[table]?.length ?? 0

/** All that the browser keeps for the app, a line for each thing: in its databases, its storages and its files. */
export async function storedOn(page: Page): Promise<string[]> {
  const rows = Object.entries(await readTables(page)).flatMap(([table, rows]) => rows.map(row => `${table}: ${row}`))
  const others = await page.evaluate(async () => {
    const lines = Object.entries({ ...localStorage, ...sessionStorage }).map(([key, value]) => `${key} = ${value}`)
    for (const name of await caches.keys()) {
      for (const { url } of await (await caches.open(name)).keys()) lines.push(`${name}: ${url}`)
    }
    return lines
  })
  return [...rows, ...others]
}

/** What is on the screen may still be on its way into the database, and a reload would drop it. */
export const untilStored = (page: Page, text: string): Promise<void> =>
  until(async () => String(await storedOn(page)).includes(text), `«${text}» is stored`)

/** The page's sound as its system controls show it. */
export const nowPlaying = (page: Page): Promise<string | undefined> =>
  page.evaluate(() => navigator.mediaSession.metadata?.title)
