/** Meetings made after the pattern of others: weekly series, second tables, repeats. */
import { PLACE_TBD_TEXT } from '@/lib/activities/create/defaults'
import { WEEK_MS } from '@/lib/durations'
import type { RepeatDraft, Series } from '@/lib/records'

import { hasLeft } from '../communities/rules'
import { isoOf } from '../core/clock'
import { forbidden, Refusal } from '../core/refusals'
import type { Account } from '../people/records'
import { accountOf } from '../people/rules'
import type { World } from '../world'
import { addActivity } from './add'
import { refusePastStart } from './editing'
import { invitationsLeft, invite, isInvited } from './inviting'
import type { StoredActivity } from './records'
import {
  canHostAt,
  canHostFor,
  insiders,
  queueOf,
  roleOf,
  seriesIdOf,
  soonestFirst,
  startOf,
  statusOf,
  surroundings,
  wasThere,
} from './rules'

/** The next date on the same weekday at the same time. Moscow's clocks never change. */
function nextWeekly(world: World, activity: StoredActivity): number {
  const weeks = Math.floor((world.clock.now() - startOf(activity)) / WEEK_MS) + 1
  return startOf(activity) + Math.max(weeks, 1) * WEEK_MS
}

/** Nobody hosts at a home that isn't theirs: of that they get the surroundings, and choose a place themselves. */
function placeFor(world: World, original: StoredActivity, hostId: string) {
  const { userPlaceId, placeId, place, placeTbd } = original
  const { lat, lng } = world.myPlaces.get(userPlaceId ?? '') ?? original
  const isUsable = userPlaceId === null || canHostAt(world, userPlaceId, hostId)
  return isUsable
    ? { userPlaceId, placeId, place, placeTbd, lat, lng }
    : { userPlaceId: null, placeId: null, place: PLACE_TBD_TEXT, placeTbd: true, ...surroundings(original) }
}

const communityFor = (world: World, { communityId }: StoredActivity, hostId: string): string | null =>
  communityId && canHostFor(world, communityId, hostId) ? communityId : null

/** The same settings at another time, without the people. */
function copyOf(world: World, original: StoredActivity, start: number, hostId: string): StoredActivity {
  const { id, groupId, members, friendSeats, sharing, debriefs, reviews, legs, stays, photos, topics, ...settings } =
    original
  const place = placeFor(world, original, hostId)
  // It tells the way into the home, and whoever only waits in the queue has not been told it.
  const keepsSecret = place.userPlaceId === original.userPlaceId && roleOf(original, hostId) !== undefined
  return addActivity(world, {
    ...settings,
    ...place,
    communityId: communityFor(world, original, hostId),
    hostId,
    // «Я Соня, в красной шапке» leads to the other table.
    howToFind: hostId === original.hostId ? original.howToFind : null,
    secret: keepsSecret ? original.secret : null,
    startsAt: isoOf(start),
    endsAt: original.endsAt && isoOf(start + Date.parse(original.endsAt) - startOf(original)),
    cancelled: false,
    cancelReason: null,
  })
}

// ───────────── Series ─────────────

/** All that shows in a series, the soonest first. */
const inSeries = (world: World, seriesId: string): StoredActivity[] =>
  [...world.activities.values()].filter(activity => seriesIdOf(activity) === seriesId).sort(soonestFirst)

/** Without what was added to it. */
const ownOf = (world: World, seriesId: string): StoredActivity[] =>
  inSeries(world, seriesId).filter(activity => activity.seriesId === seriesId)

export function seriesOf(world: World, activity: StoredActivity): Series | undefined {
  const seriesId = seriesIdOf(activity)
  if (seriesId === null) return undefined
  const next = inSeries(world, seriesId).find(
    other => other.id !== activity.id && statusOf(world, other) === 'upcoming',
  )
  return {
    active: world.activeSeries.has(seriesId),
    next: next ? { id: next.id, startsAt: next.startsAt } : null,
  }
}

/** A series that goes on always has one meeting of its own ahead, but not where somebody has added one already. */
export function keepOneAhead(world: World, seriesId: string, deleted?: StoredActivity): void {
  const all = inSeries(world, seriesId)
  const own = ownOf(world, seriesId)
  const last = deleted ?? own.at(-1)
  if (!last || all.length === 0 || !world.activeSeries.has(seriesId)) return
  if (own.some(activity => statusOf(world, activity) === 'upcoming')) return
  let start = nextWeekly(world, last)
  while (all.some(activity => startOf(activity) === start)) start += WEEK_MS
  copyOf(world, last, start, last.hostId)
}

/** Invites whoever was at one of the last three, unless refused since, or gone from the next one or its community. */
export function inviteToNext(world: World, seriesId: string): void {
  const meetings = ownOf(world, seriesId)
  // One that was added at the very hour takes the week of the series' own.
  const isWeekly = (activity: StoredActivity) => (startOf(activity) - startOf(meetings.at(-1)!)) % WEEK_MS === 0
  const next = inSeries(world, seriesId).find(
    activity => isWeekly(activity) && statusOf(world, activity) === 'upcoming',
  )
  if (!next || !world.activeSeries.has(seriesId)) return
  const regulars = new Set<string>()
  const begun = meetings.filter(activity => startOf(activity) <= world.clock.now())
  // A long holiday, called off before anybody has said yes, would use up all three.
  const held = begun.filter(({ cancelled }) => !cancelled)
  for (const activity of begun.slice(begun.indexOf(held.at(-3) ?? begun[0]!))) {
    for (const [id, { status }] of activity.members) {
      if (wasThere(activity, id)) regulars.add(id)
      if (status === 'rejected') regulars.delete(id)
    }
  }
  const community = world.communities.get(next.communityId ?? '')
  const isOut = (id: string) =>
    ['left', 'rejected'].includes(next.members.get(id)?.status ?? '') || (community && hasLeft(community, id))
  const guests = [...regulars].filter(id => !isInvited(next, id) && !isOut(id))
  // A refusal would stop everything else that falls due.
  invite(world, next, accountOf(world, next.hostId), guests.slice(0, invitationsLeft(next)))
}

/** The week of a deleted meeting stays free: its series goes on with the one after. */
export function passOver(world: World, deleted: StoredActivity): void {
  const { seriesId } = deleted
  if (seriesId !== null && startOf(deleted) > world.clock.now()) keepOneAhead(world, seriesId, deleted)
}

/** All that would go on in this host's name. */
export function endSeriesOf(world: World, hostId: string): void {
  for (const seriesId of world.activeSeries)
    if (ownOf(world, seriesId)[0]?.hostId === hostId) world.activeSeries.delete(seriesId)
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
  const queue = queueOf(world, activity)
  if (queue.length === 0) throw new Refusal(409, 'QUEUE_EMPTY', 'В очереди уже никого нет')
  if (host.id !== activity.hostId && host.id !== queue[0]) throw forbidden('Второй стол может собрать первый в очереди')
  refusePastStart(world, startsAt)
  const table = copyOf(world, { ...activity, seriesId: null }, Date.parse(startsAt), host.id)
  const guests = queue.filter(id => id !== host.id)
  invite(world, table, host, guests, { waited: true })
  return { activityId: table.id, invited: guests.length }
}

// ───────────── A repeat ─────────────

export function repeatDraft(world: World, activity: StoredActivity, hostId: string): RepeatDraft {
  const { type, title, description, capacity, visibility, requiresApproval, interestTags } = activity
  const { placeTbd, ...place } = placeFor(world, activity, hostId)
  return {
    ...{ type, title, description, capacity, visibility, requiresApproval, interestTags },
    seriesId: seriesIdOf(activity),
    ...place,
    communityId: communityFor(world, activity, hostId),
    startsAt: isoOf(nextWeekly(world, activity)),
    inviteIds: insiders(activity).filter(id => id !== hostId && wasThere(activity, id)),
  }
}
