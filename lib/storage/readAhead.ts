/** Reads of the cache that begin with the app, so that its first screen need not queue for them behind its requests. */
import { onDeviceWipe } from '../account/deviceWipe'
import { cacheGet, cacheGetAll } from './cache'

const reads = new Map<string, Promise<unknown>>()

onDeviceWipe(() => reads.clear())

/** For keys that nobody writes before `takeStored` has asked for them. */
export function readAhead(keys: string[]): void {
  const values = cacheGetAll(keys)
  for (const [at, key] of keys.entries()) {
    const value = values.then(all => all[at])
    reads.set(key, value)
  }
}

/** As `cacheGet`, but the first call for a key takes what was read ahead. */
export function takeStored<T>(key: string): Promise<T | null> {
  const read = reads.get(key) as Promise<T | null> | undefined
  reads.delete(key)
  return read ?? cacheGet<T>(key)
}
