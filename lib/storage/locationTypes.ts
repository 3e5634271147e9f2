/** What the phone's tables of live location and the browser's have in common. */
import type { Coordinates } from '../records'

/** A recorded position that waits to be sent. */
export interface QueuedPoint extends Coordinates {
  /** Grows with every point. */
  id: number
  activityId: string
  accuracyM: number | null
  speedMs: number | null
  headingDeg: number | null
  /** Whole milliseconds since the epoch. */
  recordedAt: number
}

export type LocationState = Partial<Record<string, string>>

/** Every call opens the database when it has to, and rejects when the database fails. */
export interface LocationTables {
  readState: () => Promise<LocationState>
  /** All of the values, or none. */
  writeState: (values: Record<string, string>) => Promise<void>
  deleteState: (keys: string[]) => Promise<void>
  /** In one step, so that no count of another process is lost. */
  addToCounter: (key: string, amount: number) => Promise<void>
  /** Puts the keys that begin with "stat_" in the place of those that begin with "prev_". */
  shiftStats: () => Promise<void>

  enqueue: (point: Omit<QueuedPoint, 'id'>) => Promise<void>
  measureQueue: () => Promise<{ count: number; oldestAt: number | null }>
  /** In the order of their ids. */
  firstPoints: (limit: number) => Promise<QueuedPoint[]>
  deletePoints: (ids: number[]) => Promise<void>
  deletePointsOf: (activityId: string) => Promise<void>

  clear: () => Promise<void>
}
