/** What became of the fixes and the uploads. Nobody watches a background task: these figures are all that tells of it. */
import type { LocationState } from '@/lib/storage/locationTypes'

import { readState, withTables } from './tables'

const COUNTERS = [
  'stat_runs',
  'stat_empty',
  'stat_no_activity',
  'stat_fixes',
  'stat_drop_accuracy',
  'stat_drop_still',
  'stat_drop_speed',
  'stat_saved',
  'stat_send_try',
  'stat_send_ok',
  'stat_send_fail',
  'stat_send_dropped',
  'stat_error',
  'stat_restarts',
  'stat_restart_failed',
  'stat_registered',
] as const

type Counter = (typeof COUNTERS)[number]

/** Of one period of sharing. */
export interface TrackingCounters extends Record<Counter, number> {
  lastAccuracyM: number | null
  /** Of the last upload that the service refused. */
  lastStatus: number | null
  lastError: string | null
  /** The process that made the last run. */
  ctx: string | null
}

interface TrackingStats {
  now: TrackingCounters
  /** Null when the task never ran in the period before. */
  last: TrackingCounters | null
}

/** What this process remembers of the task's runs: it still tells something when the database doesn't answer. */
export const taskPulse = {
  /** Tells processes apart. */
  ctx: Math.random().toString(36).slice(2, 8),
  entered: 0,
  dbOpened: 0,
  counted: 0,
  finished: 0,
  dbFailed: 0,
  lastEnteredAt: 0,
  lastFinishedAt: 0,
}

export type TaskPulse = typeof taskPulse

export const taskPulseSnapshot = (): TaskPulse => ({ ...taskPulse })

/** Answers whether it was written. */
export async function bump(counter: Counter, amount = 1): Promise<boolean> {
  try {
    await withTables(tables => tables.addToCounter(counter, amount))
    return true
  } catch {
    taskPulse.dbFailed += 1
    return false
  }
}

/** The present period becomes the one before. */
export const resetStats = (): Promise<void> => withTables(tables => tables.shiftStats())

export function readStats(state: LocationState, prefix: 'stat' | 'prev'): TrackingCounters {
  const text = (key: string) => state[key.replace('stat', prefix)] ?? null
  const number = (key: string) => {
    const value = Number(text(key) ?? NaN)
    return Number.isFinite(value) ? value : null
  }
  return {
    ...(Object.fromEntries(COUNTERS.map(counter => [counter, number(counter) ?? 0])) as Record<Counter, number>),
    lastAccuracyM: number('stat_last_accuracy'),
    lastStatus: number('stat_last_status') || null,
    lastError: text('stat_last_error'),
    ctx: text('stat_ctx'),
  }
}

export async function trackingStats(): Promise<TrackingStats> {
  const state = await readState()
  const last = readStats(state, 'prev')
  return { now: readStats(state, 'stat'), last: last.stat_runs > 0 ? last : null }
}
