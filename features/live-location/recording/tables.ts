/**
 * The gate to the tables that live location keeps on the device. It knows at once of a sign-out, whatever the database
 * makes of it.
 */
import { createQueue } from '@/lib/async/inOrder'
import { locationTables } from '@/lib/storage/locationTables'
import type { LocationState, LocationTables } from '@/lib/storage/locationTypes'

const inOrder = createQueue()
let session = new AbortController()
let isWipeDue = false

/** Aborts when the present user's data is wiped. Work that began for them sends and starts nothing after that. */
export const sessionSignal = (): AbortSignal => session.signal

/** Calls take effect in the order in which they were made; those from before a wipe take none. */
export function withTables<T>(work: (tables: LocationTables) => Promise<T>): Promise<T> {
  const signal = sessionSignal()
  return inOrder(async () => {
    if (signal.aborted) throw new Error('The session has ended')
    if (isWipeDue) {
      await locationTables.clear()
      isWipeDue = false
    }
    return work(locationTables)
  })
}

/**
 * The device's wipe empties the tables, too, but a write under way could land after it, and it may fail. Until they are
 * empty nothing is read from them, so no point is sent in the name of the next user.
 */
export function wipeTables(): void {
  session.abort()
  session = new AbortController()
  isWipeDue = true
  withTables(async () => {}).catch(() => {})
}

export const readState = (): Promise<LocationState> => withTables(tables => tables.readState())

export const writeState = (values: Record<string, string>): Promise<void> =>
  withTables(tables => tables.writeState(values))

/** For what only informs: a failure is dropped. */
export const noteState = (key: string, value: string | number): Promise<void> =>
  writeState({ [key]: String(value) }).catch(() => {})

/** A stored time, be it milliseconds or a date's text. */
export function stateTime(value: string | undefined): number | null {
  const ms = Number.isNaN(Number(value)) ? Date.parse(value ?? '') : Number(value)
  return ms > 0 && Number.isFinite(ms) ? ms : null
}

export const queuedCount = async (): Promise<number> => (await withTables(tables => tables.measureQueue())).count
