/** What a meeting is to each person: where it stands, who is inside, who may do what, and how it looks to a viewer. */
import { DEFAULT_DURATION_MS, stillTogether } from '@/lib/activities/phases'
import { DAY_MS } from '@/lib/durations'
import * as rights from '@/lib/people/rights'
import type {
  Activity,
  ActivityRole,
  ActivityStatus,
  ActivityUserPlace,
  Coordinates,
  MembershipStatus,
} from '@/lib/records'

import { billsToAct } from '../bills/rules'
import { unreadCount } from '../chats/rules'
import { isWriter } from '../communities/rules'
import type { Account } from '../people/records'
import { basicsOf, circleOf, isBlocked } from '../people/rules'
import type { World } from '../world'
import type { Membership, StoredActivity } from './records'

// ───────────── Time ─────────────

export const startOf = ({ startsAt }: StoredActivity): number => Date.parse(startsAt)

export const endOf = (activity: StoredActivity): number =>
  activity.endsAt ? Date.parse(activity.endsAt) : startOf(activity) + DEFAULT_DURATION_MS

export const soonestFirst = (a: StoredActivity, b: StoredActivity): number => startOf(a) - startOf(b)

export const latestFirst = (a: StoredActivity, b: StoredActivity): number => soonestFirst(b, a)

export function statusOf(world: World, activity: StoredActivity): ActivityStatus {
  const now = world.clock.now()
  if (activity.cancelled) return 'cancelled'
  if (now >= endOf(activity)) return 'completed'
  return now >= startOf(activity) ? 'ongoing' : 'upcoming'
}

/** Coming or under way. */
export const isOpen = (world: World, activity: StoredActivity): boolean =>
  ['upcoming', 'ongoing'].includes(statusOf(world, activity))

export const openActivities = (world: World): StoredActivity[] =>
  [...world.activities.values()].filter(activity => isOpen(world, activity))

/** The weekly series among whose meetings it shows. */
export const seriesIdOf = ({ seriesId, groupId }: StoredActivity): string | null => seriesId ?? groupId

// ───────────── People ─────────────

const isGoing = (membership?: Membership): boolean =>
  membership?.status === 'joined' || membership?.status === 'confirmed'

export const isInside = (activity: StoredActivity, userId: string): boolean => isGoing(activity.members.get(userId))

/** The ids of the people going, the host first. */
export const insiders = ({ members, hostId }: StoredActivity): string[] => [
  hostId,
  ...[...members].filter(([id, membership]) => id !== hostId && isGoing(membership)).map(([id]) => id),
]

/** Those with a given status, the longest waiting first. */
export const inLine = ({ members }: StoredActivity, status: 'pending' | 'waitlisted'): string[] =>
  [...members]
    .filter(([, membership]) => membership.status === status)
    .sort(([, a], [, b]) => a.since - b.since)
    .map(([id]) => id)

/** It ends with the start: from then on a seat is for whoever stands at the door. */
export const queueOf = (world: World, activity: StoredActivity): string[] =>
  world.clock.now() < startOf(activity) ? inLine(activity, 'waitlisted') : []

export function membershipStatusOf(
  world: World,
  activity: StoredActivity,
  userId: string,
): MembershipStatus | undefined {
  const status = activity.members.get(userId)?.status ?? undefined
  return status === 'waitlisted' && !queueOf(world, activity).includes(userId) ? undefined : status
}

/** At the meeting, as far as anybody knows: inside and not marked as absent. */
export const wasThere = (activity: StoredActivity, userId: string): boolean =>
  isInside(activity, userId) && activity.members.get(userId)?.attended !== false

/** Seen at the meeting: by the organisers' mark, else as its host or by a check-in. */
export function hasCome({ members, hostId }: StoredActivity, userId: string): boolean {
  const membership = members.get(userId)
  return membership?.attended ?? (userId === hostId || Boolean(membership?.checkedInAt))
}

/** Marked or checked in: of anybody else inside, nobody knows whether they came. */
export const isAccountedFor = (activity: StoredActivity, userId: string): boolean =>
  hasCome(activity, userId) || !wasThere(activity, userId)

/** Whether anybody is marked or checked in. Until then nothing is known of who came, not even of the host. */
export const isAttendanceTaken = ({ members }: StoredActivity): boolean =>
  [...members.values()].some(member => isGoing(member) && (member.attended !== null || member.checkedInAt !== null))

/** How many came, the host aside; undefined while nobody is marked or checked in. */
export function cameOf(activity: StoredActivity): { came: number; total: number } | undefined {
  const guests = insiders(activity).slice(1)
  const isKnown = guests.some(id => isAccountedFor(activity, id))
  return isKnown ? { came: guests.filter(id => hasCome(activity, id)).length, total: guests.length } : undefined
}

/** Whether the person shows their position on the live map right now. */
export const isSharing = (world: World, { sharing }: StoredActivity, userId: string): boolean =>
  (sharing.get(userId)?.closesAt ?? 0) > world.clock.now()

export function roleOf({ hostId, members }: StoredActivity, userId: string): ActivityRole | undefined {
  if (userId === hostId) return 'owner'
  const membership = members.get(userId)
  if (membership?.role) return membership.role
  if (isGoing(membership)) return 'guest'
  return membership?.invitedById ? 'invited' : undefined
}

export const isOwner = ({ hostId }: StoredActivity, userId: string): boolean => hostId === userId

export const canEdit = (activity: StoredActivity, userId: string): boolean => rights.canEdit(roleOf(activity, userId))

/** Invite, check people in, mark who came. */
export const canHelp = (activity: StoredActivity, userId: string): boolean => rights.canHost(roleOf(activity, userId))

/** Everybody but outsiders: those inside, and helpers who have not joined. */
export const takesPart = (activity: StoredActivity, userId: string): boolean =>
  ![undefined, 'invited'].includes(roleOf(activity, userId))

/** In the queue, or without an answer to their request. */
export const isWaiting = ({ members }: StoredActivity, userId: string): boolean =>
  ['pending', 'waitlisted'].includes(members.get(userId)?.status ?? '')

export const canSee = (activity: StoredActivity, userId: string): boolean =>
  activity.visibility !== 'inviteOnly' || isWaiting(activity, userId) || roleOf(activity, userId) !== undefined

/** With a block between its host and somebody who isn't inside, a meeting doesn't exist for them. */
export const isHidden = (world: World, activity: StoredActivity, userId: string): boolean =>
  !isInside(activity, userId) && isBlocked(world, activity.hostId, userId)

/** A meeting is held at somebody's own place only by its owner and their helpers. */
export function canHostAt({ myPlaces }: World, placeId: string, userId: string): boolean {
  const place = myPlaces.get(placeId)
  return place !== undefined && (place.ownerId === userId || place.helpers.has(userId))
}

/** The same for a meeting in a community's name. */
export function canHostFor({ communities }: World, communityId: string, userId: string): boolean {
  const community = communities.get(communityId)
  return community !== undefined && isWriter(community, userId)
}

// ───────────── Seats ─────────────

/** A seat is kept for a friend until a day before the start. */
export const canKeepSeat = (world: World, activity: StoredActivity): boolean =>
  !activity.cancelled && world.clock.now() < startOf(activity) - DAY_MS

export const heldSeats = (world: World, activity: StoredActivity): number =>
  canKeepSeat(world, activity) ? [...activity.friendSeats.values()].filter(({ friendId }) => !friendId).length : 0

export const freeSeats = (world: World, activity: StoredActivity): number =>
  activity.capacity === 0 ? Infinity : activity.capacity - insiders(activity).length - heldSeats(world, activity)

// ───────────── History ─────────────

export const finishedActivities = (world: World): StoredActivity[] =>
  [...world.activities.values()].filter(activity => statusOf(world, activity) === 'completed')

/** The finished meetings that a person was at. */
export const attendedBy = (world: World, userId: string): StoredActivity[] =>
  finishedActivities(world).filter(activity => wasThere(activity, userId))

const attendedBefore = (world: World, activity: StoredActivity, userId: string): StoredActivity[] =>
  attendedBy(world, userId).filter(other => startOf(other) < startOf(activity))

/** Whether it is the person's first meeting at all. */
export const isFirstFor = (world: World, activity: StoredActivity, userId: string): boolean =>
  attendedBefore(world, activity, userId).length === 0

function lastHosted(world: World, { id, hostId }: StoredActivity): Activity['hostLastMeeting'] {
  const [last] = finishedActivities(world)
    .filter(activity => activity.hostId === hostId && activity.id !== id)
    .sort(latestFirst)
  // Strangers would take the guests of whom nothing is known for absent.
  return last && insiders(last).every(guestId => isAccountedFor(last, guestId)) ? cameOf(last) : undefined
}

/** Levels begin at so many hosted meetings that somebody came to. */
export const ORGANIZER_LEVELS = [1, 3, 10]

export const hostedCount = (world: World, userId: string): number =>
  finishedActivities(world).filter(activity => activity.hostId === userId && insiders(activity).length > 1).length

export function organizerLevel(world: World, userId: string): number {
  const hosted = hostedCount(world, userId)
  return ORGANIZER_LEVELS.filter(needed => hosted >= needed).length
}

// ───────────── The record ─────────────

const roughly = (degrees: number): number => Math.round(degrees * 100) / 100

/** A point to about a kilometre, for whoever may not know a home's address. */
export const surroundings = ({ lat, lng }: Coordinates): Coordinates => ({ lat: roughly(lat), lng: roughly(lng) })

export function pointFor(activity: StoredActivity, viewerId: string): Coordinates {
  const { lat, lng, userPlaceId } = activity
  const isSecret = userPlaceId !== null && roleOf(activity, viewerId) === undefined
  return isSecret ? surroundings(activity) : { lat, lng }
}

/** Of a home, others than its guests know the name alone. */
export const placeNameFor = ({ myPlaces }: World, activity: StoredActivity, viewerId: string): string =>
  (roleOf(activity, viewerId) === undefined && myPlaces.get(activity.userPlaceId ?? '')?.name) || activity.place

/** Whoever was at a home years ago would else read where its owner lives now. */
function ownPlace(world: World, activity: StoredActivity, canSeeAll: boolean): ActivityUserPlace | undefined {
  const stored = world.myPlaces.get(activity.userPlaceId ?? '')
  const isDeleted = stored?.ownerId === null
  const isWanted = isDeleted ? isOpen(world, activity) : stillTogether(endOf(activity), world.clock.now())
  if (!stored || activity.cancelled || !isWanted) return undefined
  if (!canSeeAll) return { name: stored.name, canSee: false }
  const { name, address, entrance, floor, apartment, intercom, description, photos } = stored
  return { name, canSee: true, address, entrance, floor, apartment, intercom, description, photos }
}

function friendsGoing(world: World, going: string[], viewerId: string): Activity['circleFriend'] {
  const circle = circleOf(world, viewerId)
  const [first, ...more] = going.filter(id => circle.has(id))
  return first === undefined ? undefined : { name: basicsOf(world, first).name, more: more.length }
}

function newcomer(world: World, activity: StoredActivity, viewerId: string): Activity['viewerNewcomer'] {
  const before = attendedBefore(world, activity, viewerId)
  const firstWithHost = !before.some(({ hostId }) => hostId === activity.hostId)
  return { firstMeeting: before.length === 0, firstWithHost }
}

/** The record as one viewer may see it. */
export function activityFor(world: World, activity: StoredActivity, { id: viewerId }: Pick<Account, 'id'>): Activity {
  const { id, hostId, rules, secret, communityId } = activity
  const role = roleOf(activity, viewerId)
  const editable = canEdit(activity, viewerId)
  const membership = activity.members.get(viewerId)
  const going = insiders(activity)
  const people = going.map(personId => ({
    ...basicsOf(world, personId),
    happenedCount: attendedBy(world, personId).length,
  }))
  const queue = queueOf(world, activity)
  const seat = activity.friendSeats.get(viewerId)
  const mayKeepSeat = role !== 'owner' && isGoing(membership) && canKeepSeat(world, activity)
  const community = communityId ? world.communities.get(communityId) : undefined

  return {
    id,
    type: activity.type,
    title: activity.title,
    description: activity.description,
    purpose: activity.purpose,
    rules: editable || rules.length > 0 ? rules : undefined,
    howToFind: activity.howToFind,
    interestTags: activity.interestTags,
    startsAt: activity.startsAt,
    endsAt: activity.endsAt,

    place: placeNameFor(world, activity, viewerId),
    placeTbd: activity.placeTbd,
    placeId: activity.placeId,
    userPlaceId: activity.userPlaceId,
    ...pointFor(activity, viewerId),
    userPlace: ownPlace(world, activity, role !== undefined),

    status: statusOf(world, activity),
    cancelReason: activity.cancelReason,
    visibility: activity.visibility,
    requiresApproval: activity.requiresApproval,
    capacity: activity.capacity,
    secret: role && (secret || editable) ? secret : undefined,
    secretLocked: !role && secret ? true : undefined,

    goingCount: going.length,
    peopleCount: going.length,
    people,
    heldSeats: heldSeats(world, activity),
    waitlistCount: queue.length,
    waitlistPosition: queue.indexOf(viewerId) + 1 || null,
    pendingCount: editable ? inLine(activity, 'pending').length : undefined,
    host: { ...basicsOf(world, hostId), organizerLevel: organizerLevel(world, hostId) },

    myRole: role,
    joined: isGoing(membership),
    myMembershipStatus: membershipStatusOf(world, activity, viewerId),
    myPlusOne: mayKeepSeat ? { held: seat?.friendId === null, guestJoined: Boolean(seat?.friendId) } : undefined,
    mySharing: isSharing(world, activity, viewerId),
    chatUnread: isGoing(membership) ? unreadCount(world, id, viewerId) : 0,
    billsToAct: billsToAct(world, id, viewerId),

    trackingEnabled: activity.trackingEnabled,
    trackingHours: activity.trackingHours,
    travelMode: activity.travelMode,
    legsMode: activity.legsMode,

    communityId,
    community: community && { name: community.name },
    circleFriend: friendsGoing(world, going, viewerId),
    hostLastMeeting: lastHosted(world, activity),
    firstTimersCount: going.filter(personId => isFirstFor(world, activity, personId)).length,
    viewerNewcomer: role === 'owner' ? undefined : newcomer(world, activity, viewerId),
  }
}
