/** Sends the queued points, meeting by meeting, and deletes what the service has taken. */
import { ApiError } from '@/lib/client/api'
import { readBattery } from '@/lib/device/location/battery'
import { sendPoints } from '@/lib/location/api'
import type { LocationPoint } from '@/lib/records'
import type { QueuedPoint } from '@/lib/storage/locationTypes'

import { bump } from './counters'
import { getActiveActivity } from './sharedActivity'
import { noteState, sessionSignal, withTables } from './tables'

const FLUSH_BATCH_ROWS = 300

/** The meeting takes no points from this user any more. */
const FINAL_REFUSALS = [422, 403, 404]

const uploadForm = ({ lat, lng, recordedAt, accuracyM, speedMs, headingDeg }: QueuedPoint): LocationPoint => ({
  lat,
  lng,
  recordedAt: new Date(recordedAt).toISOString(),
  accuracyM: accuracyM ?? undefined,
  speedMs: speedMs ?? undefined,
  headingDeg: headingDeg ?? undefined,
})

async function sendGroup(id: string, points: QueuedPoint[], signal: AbortSignal): Promise<'sent' | 'kept' | 'refused'> {
  await bump('stat_send_try')
  try {
    await sendPoints(id, { battery: await readBattery(), points: points.map(uploadForm) }, signal)
    await withTables(tables => tables.deletePoints(points.map(point => point.id)))
    await bump('stat_send_ok', points.length)
    return 'sent'
  } catch (error) {
    if (signal.aborted) return 'kept'
    const status = error instanceof ApiError ? error.status : 0
    await bump('stat_send_fail')
    await noteState('stat_last_status', status)
    return FINAL_REFUSALS.includes(status) ? 'refused' : 'kept'
  }
}

/** Answers how many points were taken. `stop` is called when the meeting that is being shared refuses them. */
export async function drainQueue(stop: () => Promise<void>): Promise<number> {
  const signal = sessionSignal()
  const batch = await withTables(tables => tables.firstPoints(FLUSH_BATCH_ROWS))
  let sent = 0

  for (const id of new Set(batch.map(({ activityId }) => activityId))) {
    if (signal.aborted) break
    const points = batch.filter(({ activityId }) => activityId === id)
    const outcome = await sendGroup(id, points, signal)
    if (outcome === 'sent') sent += points.length
    if (outcome !== 'refused') continue

    await bump('stat_send_dropped', points.length)
    await withTables(tables => tables.deletePointsOf(id))
    if ((await getActiveActivity())?.id === id) {
      await stop().catch(() => {})
      break
    }
  }
  return sent
}
