/** A user's own record, and what the service says of them to others. */
import type { OtherUser, Trust, User } from '@/lib/records'

import {
  attendedBy,
  finishedActivities,
  hasCome,
  hostedCount,
  insiders,
  isAccountedFor,
  isInside,
  latestFirst,
  organizerLevel,
  soonestFirst,
  statusOf,
  wasThere,
} from '../activities/rules'
import type { World } from '../world'
import type { Account } from './records'
import { circleOf, personBasics } from './rules'

/** What the user came for decides how much a complete profile takes. */
export function hasCompleteProfile(account: Account): boolean {
  const { onboardingFlow, firstName, lastName, nickname, country, city, gender, birthDate, interestTags } = account
  // The checks climb by purpose. 'host' needs just these two fields, 'find' adds country and city,
  // and any other flow, null included, needs the last name, gender, birth date and at least one
  // interest as well.
  if (!firstName || !nickname) return false
  if (onboardingFlow === 'host') return true
  if (!country || !city) return false
  return onboardingFlow === 'find' || Boolean(lastName && gender && birthDate && interestTags.length > 0)
}

/**
 * Fields are picked by name rather than spread from the account, so stored ones such as `blocked`,
 * `deleted` and `notificationSettings` stay behind. A new field of `User` has to be added here by
 * hand.
 */
export function userRecord(world: World, account: Account): User {
  const { email, firstName, lastName, nickname, bio, gender, birthDate, country, city } = account
  const { interestTags, suggestFrequency, radiusKm, timePrefs, privacy, profileComplete } = account
  return {
    ...personBasics(account),
    ...{ email, firstName, lastName, nickname, bio, gender, birthDate, country, city },
    ...{ interestTags, suggestFrequency, radiusKm, timePrefs, privacy, profileComplete },
    organizerLevel: organizerLevel(world, account.id),
  }
}

/** Whoever may open a profile that isn't public: the circle, and people met at meetings. */
export const canOpenProfile = (world: World, { id, privacy }: Account, viewerId: string): boolean =>
  id === viewerId || privacy.publicProfile || circleOf(world, viewerId).has(id) || metBy(world, viewerId).includes(id)

/** Everybody with whom a person was at a finished meeting, the latest first. */
export const metBy = (world: World, userId: string): string[] => {
  const met = attendedBy(world, userId)
    .sort(latestFirst)
    .flatMap(activity => insiders(activity).filter(id => wasThere(activity, id)))
  // A Set keeps the first place of a repeated id, so each person stands where the latest shared
  // meeting put them: [a, me, b] followed by [c, a] gives a, b, c.
  return [...new Set(met)].filter(id => id !== userId)
}

export function otherUser(world: World, account: Account): OtherUser {
  const { nickname, bio } = account
  return { ...personBasics(account), nickname, bio, organizerLevel: organizerLevel(world, account.id) }
}

const SHARED_SHOWN = 10

/**
 * Null stands for "no ratings yet"; dividing by an empty length would give NaN.
 */
export const average = (values: number[]): number | null =>
  values.length > 0 ? values.reduce((sum, value) => sum + value, 0) / values.length : null

/** Finished meetings only, and attendance only where the person was marked or checked in. */
export function trustIn(world: World, { id, createdAt }: Account, viewerId: string): Trust {
  const finished = finishedActivities(world)
  // Meetings the person hosted don't count, nor do those where nobody recorded whether they came.
  // With five finished visits, four accounted for and three attended, the rate is 3 / 4 = 0.75.
  const asGuest = finished.filter(
    activity => activity.hostId !== id && isInside(activity, id) && isAccountedFor(activity, id),
  )
  const came = asGuest.filter(activity => hasCome(activity, id)).length
  const ratings = finished.flatMap(({ reviews }) => reviews.filter(({ targetId }) => targetId === id))
  // Both people must be inside. When somebody opens their own profile the two ids are equal, so
  // their own meetings count as shared.
  const shared = [...world.activities.values()].filter(
    activity => statusOf(world, activity) !== 'cancelled' && [id, viewerId].every(who => isInside(activity, who)),
  )
  // `includes` compares by reference, so `finishedActivities` must hand back the very objects that
  // `world.activities` holds, not copies.
  const past = shared.filter(activity => finished.includes(activity)).sort(latestFirst)
  // Coming meetings go first in the list and the past fills what room is left: with 4 ahead and 9
  // past, the list shows 4 + 6 while `sharedActivities` still says 13.
  const ahead = shared.filter(activity => !finished.includes(activity)).sort(soonestFirst)
  const last = past[0]
  return {
    hosted: hostedCount(world, id),
    attended: came,
    attendanceRate: asGuest.length > 0 ? came / asGuest.length : null,
    rating: average(ratings.map(({ rating }) => rating)),
    reviews: ratings.length,
    emailVerified: true,
    memberSince: createdAt,
    sharedActivities: shared.length,
    sharedList: [...ahead, ...past].slice(0, SHARED_SHOWN).map(activity => ({
      id: activity.id,
      title: activity.title,
      startsAt: activity.startsAt,
      place: activity.place,
    })),
    lastSharedActivity: last ? { title: last.title, startsAt: last.startsAt } : null,
  }
}
