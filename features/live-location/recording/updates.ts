/** The platform's location updates for the task. They outlive the app's screens and its process. */
import { countRegisteredTasks } from '@/lib/device/background/tasks'
import { hasLocationUpdates, startLocationUpdates, stopLocationUpdates } from '@/lib/device/location/updates'
import { quoted } from '@/lib/text/quotes'

import type { Cadence } from './cadence'
import { noteState, readState, stateTime } from './tables'
import { LIVE_LOCATION_TASK } from './taskName'

const LEAST_PATIENCE_MS = 60_000

let isStartedHere = false

/** Answers whether the platform agreed. */
export async function startUpdates(title: string | null, { intervalMs }: Cadence): Promise<boolean> {
  await noteState('stat_registered', await countRegisteredTasks().catch(() => 0))
  const body = title
    ? `Участники ${quoted(title)} видят, где вы. Выключить можно на карте встречи.`
    : 'Участники встречи видят, где вы. Выключить можно на карте встречи.'
  try {
    await startLocationUpdates(LIVE_LOCATION_TASK, { intervalMs, notice: { title: 'Поездка отслеживается', body } })
  } catch {
    return false
  }
  isStartedHere = true
  await noteState('stat_started_at', Date.now())
  return true
}

/** Doesn't ask first whether they run: a failed check must not leave them running. */
export const stopUpdates = (): Promise<void> => stopLocationUpdates(LIVE_LOCATION_TASK).catch(() => {})

export const areUpdatesRunning = (): Promise<boolean> => hasLocationUpdates(LIVE_LOCATION_TASK).catch(() => false)

/** Those that another process started don't count: after a reboot they run without their service, and rarely. */
export async function areUpdatesHealthy({ intervalMs }: Cadence): Promise<boolean> {
  if (!isStartedHere || !(await areUpdatesRunning())) return false
  const state = await readState().catch(() => null)
  const newest = Math.max(stateTime(state?.stat_last_run) ?? 0, stateTime(state?.stat_started_at) ?? 0)
  return Date.now() - newest < Math.max(LEAST_PATIENCE_MS, 4 * intervalMs)
}
