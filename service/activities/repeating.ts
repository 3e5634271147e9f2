/** Meetings made after the pattern of others: weekly series, second tables, repeats. */
import { WEEK_MS } from '@/lib/durations'
import type { RepeatDraft, Series } from '@/lib/records'

import { isoOf } from '../core/clock'
import { forbidden, Refusal } from '../core/refusals'
import type { Account } from '../people/records'
import type { World } from '../world'
import { addActivity } from './add'
import { refusePastStart } from './editing'
import { invite } from './inviting'
import type { StoredActivity } from './records'
import {
  canHostAt,
  canHostFor,
  inLine,
  insiders,
  latestFirst,
  pointFor,
  roleOf,
  soonestFirst,
  startOf,
  statusOf,
  wasThere,
} from './rules'

/** The next date on the same weekday at the same time. Moscow's clocks never change. */
function nextWeekly(world: World, activity: StoredActivity): number {
  const weeks = Math.floor((world.clock.now() - startOf(activity)) / WEEK_MS) + 1
  return startOf(activity) + Math.max(weeks, 1) * WEEK_MS
}

/** What a host may take over from another's meeting: no home that isn't theirs, no community they don't speak for. */
const usable = (world: World, { userPlaceId, communityId }: StoredActivity, hostId: string) => ({
  userPlaceId: userPlaceId && canHostAt(world, userPlaceId, hostId) ? userPlaceId : null,
  communityId: communityId && canHostFor(world, communityId, hostId) ? communityId : null,
})

/** The same settings at another time, without the people. */
function copyOf(world: World, original: StoredActivity, start: number, hostId: string): StoredActivity {
  const { id, members, friendSeats, sharing, debriefs, reviews, legs, stays, photos, topics, ...settings } = original
  const copy = addActivity(world, {
    ...settings,
    ...usable(world, original, hostId),
    hostId,
    // Whoever only waits in the queue has not been told it.
    secret: roleOf(original, hostId) ? original.secret : null,
    startsAt: isoOf(start),
    endsAt: original.endsAt && isoOf(start + Date.parse(original.endsAt) - startOf(original)),
    cancelled: false,
    cancelReason: null,
  })
  if (original.userPlaceId && !copy.userPlaceId) {
    Object.assign(copy, { secret: null, placeTbd: true, ...pointFor(original, hostId) })
  }
  return copy
}

// ───────────── Series ─────────────

const inSeries = (world: World, seriesId: string | null): StoredActivity[] =>
  seriesId === null ? [] : [...world.activities.values()].filter(activity => activity.seriesId === seriesId)

export function seriesOf(world: World, { id, seriesId }: StoredActivity): Series {
  const next = inSeries(world, seriesId)
    .filter(activity => activity.id !== id && statusOf(world, activity) === 'upcoming')
    .sort(soonestFirst)[0]
  return {
    active: seriesId !== null && world.activeSeries.has(seriesId),
    next: next ? { id: next.id, startsAt: next.startsAt } : null,
  }
}

/** A series that goes on always has one meeting ahead. */
export function keepOneAhead(world: World, seriesId: string): void {
  const meetings = inSeries(world, seriesId).sort(latestFirst)
  const [last] = meetings
  if (!last || !world.activeSeries.has(seriesId)) return
  if (meetings.some(activity => statusOf(world, activity) === 'upcoming')) return
  copyOf(world, last, nextWeekly(world, last), last.hostId)
}

export function startSeries(world: World, activity: StoredActivity): void {
  activity.seriesId ??= world.chance.id()
  world.activeSeries.add(activity.seriesId)
  keepOneAhead(world, activity.seriesId)
}

// ───────────── A second table ─────────────

/** For a long queue: whoever asks hosts it, and everybody else who waits is invited. */
export function openSecondTable(
  world: World,
  activity: StoredActivity,
  host: Account,
  startsAt = activity.startsAt,
): { activityId: string; invited: number } {
  const queue = inLine(activity, 'waitlisted')
  if (queue.length === 0) throw new Refusal(409, 'QUEUE_EMPTY', 'В очереди уже никого нет')
  if (host.id !== activity.hostId && host.id !== queue[0]) throw forbidden('Второй стол может собрать первый в очереди')
  refusePastStart(world, startsAt)
  const table = copyOf(world, { ...activity, seriesId: null }, Date.parse(startsAt), host.id)
  const guests = queue.filter(id => id !== host.id)
  invite(world, table, host, guests)
  return { activityId: table.id, invited: guests.length }
}

// ───────────── A repeat ─────────────

export function repeatDraft(world: World, activity: StoredActivity, hostId: string): RepeatDraft {
  const { type, title, description, place, lat, lng, placeId, capacity, visibility } = activity
  const { requiresApproval, interestTags, seriesId } = activity
  return {
    ...{ type, title, description, place, lat, lng, placeId, capacity, visibility },
    ...{ requiresApproval, interestTags, seriesId },
    ...usable(world, activity, hostId),
    startsAt: isoOf(nextWeekly(world, activity)),
    inviteIds: insiders(activity).filter(id => id !== hostId && wasThere(activity, id)),
  }
}
