/*
 * Warns the user when the task runs so rarely that others see an old position. The gap and the
 * platform are checked first, then the stored activity, the running updates and the last warning.
 * Any of these can end the call silently.
 */
import { showNotification } from '@/lib/device/background/notifications'
import { TRACKS_IN_BACKGROUND } from '@/lib/device/location/updates'
import { HOUR_MS } from '@/lib/durations'

import { SLOWEST_UPDATE_MS } from './cadence'
import { getActiveActivity } from './sharedActivity'
import { noteState, readState, stateTime } from './tables'
import { areUpdatesRunning } from './updates'

const DEGRADED_GAP_MS = 2 * SLOWEST_UPDATE_MS
const DEGRADED_WARN_EVERY_MS = 6 * HOUR_MS

/** When the runs have become rare, asks the user to open the app: only there can the updates be restarted. */
export async function warnIfDegraded(sinceLastRunMs: number): Promise<void> {
  if (!TRACKS_IN_BACKGROUND || sinceLastRunMs < DEGRADED_GAP_MS) return
  const active = await getActiveActivity()
  if (!active || !(await areUpdatesRunning())) return
  // Without a stored time this is 0, so a first warning is not held back.
  const warnedAt = stateTime((await readState()).degraded_warned_at) ?? 0
  if (Date.now() - warnedAt < DEGRADED_WARN_EVERY_MS) return

  // Noted before the notification is shown: if showing it fails, the next six hours stay quiet all
  // the same.
  await noteState('degraded_warned_at', Date.now())
  await showNotification({
    title: 'Вас видят с опозданием',
    body: 'После перезагрузки телефона положение обновляется редко. Откройте приложение — этого хватит, чтобы вернуть его в норму.',
    data: { activityId: active.id },
  })
}
