/** Who shows their position in a meeting, until when, and which of their points count. */
import { HOUR_MS, MINUTE_MS, SECOND_MS } from '@/lib/durations'
import type { LivePosition, LocationPoint } from '@/lib/records'

import type { StoredActivity } from '../activities/records'
import { isSharing, startOf } from '../activities/rules'
import { isBlocked } from '../people/rules'
import type { World } from '../world'
import type { Period, Sharing } from './records'

const DEFAULT_HOURS = 24
/** Phones send late. */
const LATE_POINTS = HOUR_MS
/** A phone's first fix may be a little older than the switch, and its clock may be behind. */
const EARLY_POINTS = MINUTE_MS
const SILENCE = 10 * MINUTE_MS

/** The person's sharing, unless it has ended. */
export const runningSharing = (world: World, activity: StoredActivity, userId: string): Sharing | undefined =>
  isSharing(world, activity, userId) ? activity.sharing.get(userId) : undefined

export function openSharing(world: World, activity: StoredActivity, userId: string): Sharing {
  const now = world.clock.now()
  const former = activity.sharing.get(userId)
  const sharing = {
    since: now,
    closesAt: Math.max(startOf(activity), now) + (activity.trackingHours ?? DEFAULT_HOURS) * HOUR_MS,
    earlier: former ? [...former.earlier, { since: former.since, closesAt: Math.min(former.closesAt, now) }] : [],
    points: former?.points ?? [],
    heardAt: now,
  }
  activity.sharing.set(userId, sharing)
  return sharing
}

/** Answers whether any of them was acceptable. */
export function takePoints(world: World, sharing: Sharing, points: LocationPoint[]): boolean {
  const now = world.clock.now()
  const periods = [sharing, ...sharing.earlier].filter(({ closesAt }) => now <= closesAt + LATE_POINTS)
  const isWithin = (time: number, { since, closesAt }: Period) => time >= since - EARLY_POINTS && time <= closesAt
  const taken = points.filter(({ recordedAt }) => periods.some(period => isWithin(Date.parse(recordedAt), period)))
  if (taken.length === 0) return false

  const byTime = new Map([...sharing.points, ...taken].map(point => [point.recordedAt, point]))
  sharing.points = [...byTime.values()].sort((a, b) => a.recordedAt.localeCompare(b.recordedAt))
  sharing.heardAt = now
  return true
}

/** The same for whoever looks at the map: nobody follows another one past a block. */
export function sharingFor(
  world: World,
  activity: StoredActivity,
  userId: string,
  viewerId: string,
): Sharing | undefined {
  const sharing = runningSharing(world, activity, userId)
  return sharing && !isBlocked(world, userId, viewerId) ? sharing : undefined
}

export function positionsIn(world: World, activity: StoredActivity, viewerId: string): LivePosition[] {
  const now = world.clock.now()
  return [...activity.sharing.keys()].flatMap(userId => {
    const sharing = sharingFor(world, activity, userId, viewerId)
    const newest = sharing?.points.at(-1)
    if (!sharing || !newest) return []
    const { lat, lng, accuracyM, recordedAt } = newest
    const ageSeconds = Math.max(0, Math.round((now - Date.parse(recordedAt)) / SECOND_MS))
    return { userId, lat, lng, accuracyM, ageSeconds, measured: now - sharing.heardAt < SILENCE }
  })
}

/** The person's ways in all meetings. */
export const tracksOf = (world: World, userId: string): LocationPoint[][] =>
  [...world.activities.values()].map(({ sharing }) => sharing.get(userId)?.points ?? []).filter(way => way.length > 0)
