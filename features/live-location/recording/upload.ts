/** Sends the queued points, meeting by meeting, and deletes what the service has taken. */
import { singleFlight } from '@/lib/async/singleFlight'
import { createStore } from '@/lib/async/store'
import { ApiError, isGoneOrClosed } from '@/lib/client/api'
import { readBattery } from '@/lib/device/location/battery'
import { MINUTE_MS } from '@/lib/durations'
import { sendPoints } from '@/lib/location/api'
import type { LocationPoint } from '@/lib/records'
import type { QueuedPoint } from '@/lib/storage/locationTypes'

import { bump } from './counters'
import { forgetAcceptedPoint, getActiveActivity, rememberAnnouncement, watchPeriod } from './sharedActivity'
import { noteState, sessionSignal, withTables } from './tables'
import { announce, rulesOutSharing } from './visibility'

const FLUSH_BATCH_ROWS = 300

/** Of a batch without a single point that counts. */
const NOTHING_TAKEN = 422

/** The phone's clock may be so far behind: to the service its first points are then older than the sharing. */
const CLOCK_SLACK_MS = 5 * MINUTE_MS

const uploadForm = ({ lat, lng, recordedAt, accuracyM, speedMs, headingDeg }: QueuedPoint): LocationPoint => ({
  lat,
  lng,
  recordedAt: new Date(recordedAt).toISOString(),
  accuracyM: accuracyM ?? undefined,
  speedMs: speedMs ?? undefined,
  headingDeg: headingDeg ?? undefined,
})

type Stop = () => Promise<void>

/** Answers false while the service can't be told of a sharing that began without it: its points would be refused. */
async function isAnnounced(signal: AbortSignal, stop: Stop): Promise<boolean> {
  const isSamePeriod = watchPeriod()
  const active = await getActiveActivity()
  if (!active || active.announcedAt || !isSamePeriod()) return true
  try {
    const { closesAt } = await announce(active.id, signal)
    if (isSamePeriod()) await rememberAnnouncement(closesAt)
  } catch (error) {
    if (!rulesOutSharing(error)) return false
    await stop().catch(() => {})
  }
  return true
}

type Outcome = 'sent' | 'kept' | 'not-taken' | 'closed'

async function sendGroup(id: string, points: QueuedPoint[], signal: AbortSignal): Promise<Outcome> {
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
    if (status === NOTHING_TAKEN) return 'not-taken'
    return isGoneOrClosed(error) ? 'closed' : 'kept'
  }
}

/** Answers whether the refusal ends the present sharing. Points from before it are refused, too, and say nothing of it. */
async function dropRefused(id: string, points: QueuedPoint[], outcome: Outcome): Promise<boolean> {
  await bump('stat_send_dropped', points.length)
  const isClosed = outcome === 'closed'
  await withTables(tables =>
    isClosed ? tables.deletePointsOf(id) : tables.deletePoints(points.map(point => point.id)),
  )
  const active = await getActiveActivity()
  if (active?.id !== id) return false
  const decidesFrom = (active.announcedAt ?? Infinity) + CLOCK_SLACK_MS
  if (isClosed || points.some(({ recordedAt }) => recordedAt >= decidesFrom)) return true
  await forgetAcceptedPoint()
  return false
}

/** Changes with the end of each upload; `taken` counts the points that have reached the service. */
export const uploads = createStore({ taken: 0 })

/** Raised by whoever wants the queue sent, also while that is under way. */
let wishes = 0

async function sendAll(stop: Stop): Promise<number> {
  const signal = sessionSignal()
  let sent = 0
  let isGoingOn = true

  while (isGoingOn && (await isAnnounced(signal, stop))) {
    const wishesBefore = wishes
    const batch = await withTables(tables => tables.firstPoints(FLUSH_BATCH_ROWS))
    let isKept = false

    for (const id of new Set(batch.map(({ activityId }) => activityId))) {
      if (signal.aborted) return sent
      const points = batch.filter(({ activityId }) => activityId === id)
      const outcome = await sendGroup(id, points, signal)
      if (outcome === 'sent') sent += points.length
      else if (outcome === 'kept') isKept = true
      else if (await dropRefused(id, points, outcome)) {
        await stop().catch(() => {})
        return sent
      }
    }
    // Whoever has joined this run meanwhile may have recorded something since it read the queue.
    isGoingOn = !isKept && (batch.length === FLUSH_BATCH_ROWS || wishes > wishesBefore)
  }
  return sent
}

const sendAllOnce = singleFlight(async (stop: Stop) => {
  const sent = await sendAll(stop)
  uploads.set({ taken: uploads.get().taken + sent })
  return sent
})

/**
 * Goes on until the queue is empty or a call fails. Answers how many points were taken. `stop` is called when the
 * meeting that is being shared refuses them.
 */
export function drainQueue(stop: Stop): Promise<number> {
  wishes += 1
  return sendAllOnce(stop)
}
