/** One run of the task: a batch of fixes is counted, filtered and queued, and the queue sent when it is due. */
import { createQueue } from '@/lib/async/inOrder'
import type { TaskEvent } from '@/lib/device/background/taskTypes'
import type { Fix } from '@/lib/device/location/trackingTypes'

import { flushQueue, stopTracking } from '../tracking'
import { type Cadence, CADENCES } from './cadence'
import { bump, taskPulse } from './counters'
import { warnIfDegraded } from './degraded'
import { judgeFixes } from './fixes'
import {
  getActiveActivity,
  lastAcceptedPoint,
  rememberAcceptedPoint,
  type SharedActivity,
  watchPeriod,
  windowClosed,
} from './sharedActivity'
import { noteState, readState, stateTime, withTables, writeState } from './tables'
import { stopUpdates } from './updates'

const ERROR_LENGTH = 200

/** Runs may overlap, but each measures its fixes against what the one before it has kept. */
const inOrder = createQueue()

export async function runLiveLocationTask({ data, error }: TaskEvent): Promise<void> {
  const isSamePeriod = watchPeriod()
  const enteredAt = Date.now()
  taskPulse.entered += 1
  taskPulse.lastEnteredAt = enteredAt
  try {
    const state = await readState().catch(() => null)
    taskPulse.dbOpened += 1
    if (!state || !isSamePeriod()) return
    if (await bump('stat_runs')) taskPulse.counted += 1
    await writeState({ stat_ctx: taskPulse.ctx, stat_last_run: String(Date.now()) }).catch(() => {})

    const fixes = (data as { locations?: Fix[] } | null | undefined)?.locations ?? []
    if (error) await noteError(error)
    else if (fixes.length === 0) await bump('stat_empty')
    else await record(fixes, isSamePeriod)

    await warnIfDegraded(enteredAt - (stateTime(state.stat_last_run) ?? enteredAt)).catch(() => {})
  } finally {
    taskPulse.finished += 1
    taskPulse.lastFinishedAt = Date.now()
  }
}

async function noteError(error: { message: string }): Promise<void> {
  await bump('stat_error')
  await noteState('stat_last_error', (error.message || String(error)).slice(0, ERROR_LENGTH))
}

/** A stop or a sign-out may come at any `await`: no position is written without asking `isSamePeriod` just before. */
async function record(fixes: Fix[], isSamePeriod: () => boolean): Promise<void> {
  const active = await getActiveActivity()
  if (!isSamePeriod()) return
  if (!active || windowClosed(active)) {
    // Nobody else will: the app may stay closed, the stop may have failed or happened in another tab.
    await Promise.all([active ? stopTracking() : stopUpdates(), bump('stat_no_activity', fixes.length)])
    return
  }

  await bump('stat_fixes', fixes.length)
  const accuracyM = fixes.at(-1)?.coords.accuracy
  if (accuracyM != null) await noteState('stat_last_accuracy', Math.round(accuracyM))

  const areFirst = await inOrder(() => keepGoodOnes(fixes, active, isSamePeriod))
  // Until a point has arrived, nobody sees the user.
  if (isSamePeriod() && (areFirst || (await isUploadDue(CADENCES[active.profile])))) await flushQueue()
}

/** Answers whether they are the first of this sharing. */
async function keepGoodOnes(
  fixes: Fix[],
  { id, profile }: SharedActivity,
  isSamePeriod: () => boolean,
): Promise<boolean> {
  const former = await lastAcceptedPoint()
  const { accepted, dropped, last } = judgeFixes(fixes, former, CADENCES[profile])
  for (const flaw of ['accuracy', 'still', 'speed'] as const) {
    if (dropped[flaw] > 0) await bump(`stat_drop_${flaw}`, dropped[flaw])
  }
  for (const point of accepted) {
    if (!isSamePeriod()) return false
    await withTables(tables => tables.enqueue({ ...point, activityId: id }))
  }
  await bump('stat_saved', accepted.length)
  if (last && accepted.length > 0 && isSamePeriod()) await rememberAcceptedPoint(last)
  return !former && accepted.length > 0
}

async function isUploadDue({ flushAtPoints, flushEveryMs }: Cadence): Promise<boolean> {
  const { count, oldestAt } = await withTables(tables => tables.measureQueue())
  return oldestAt !== null && (count >= flushAtPoints || Date.now() - oldestAt >= flushEveryMs)
}
