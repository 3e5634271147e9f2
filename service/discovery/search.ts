/** Which meetings a person finds, and what speaks for each of them. */
import { distanceMeters } from '@/lib/geo/geometry'
import type { Coordinates } from '@/lib/records'

import type { StoredActivity } from '../activities/records'
import { insiders, isInside, openActivities, pointFor, soonestFirst } from '../activities/rules'
import { isCommunityMember } from '../communities/rules'
import { moscowDay } from '../core/clock'
import type { Account } from '../people/records'
import { circleOf, isBlocked } from '../people/rules'
import type { World } from '../world'

interface Filters {
  /** Days in Moscow, both included. */
  dateFrom?: string
  dateTo?: string
  access?: 'free' | 'approval'
  q?: string
}

/** Public, and not of somebody blocked. */
const isFindable = (world: World, activity: StoredActivity, viewerId: string): boolean =>
  activity.visibility === 'public' && !isBlocked(world, activity.hostId, viewerId)

function passes({ startsAt, requiresApproval, title, place, description, interestTags }: StoredActivity, by: Filters) {
  const day = moscowDay(Date.parse(startsAt))
  const text = [title, place, description, ...interestTags].join('\n').toLowerCase()
  return (
    (!by.dateFrom || day >= by.dateFrom) &&
    (!by.dateTo || day <= by.dateTo) &&
    (!by.access || requiresApproval === (by.access === 'approval')) &&
    text.includes((by.q ?? '').trim().toLowerCase())
  )
}

/** What the viewer may find, and what they go to anyway. */
export const knownActivities = (world: World, viewerId: string): StoredActivity[] =>
  openActivities(world).filter(activity => isFindable(world, activity, viewerId) || isInside(activity, viewerId))

/** In the words of the card: «Вам близко: настолки». */
export function reasonFor(world: World, activity: StoredActivity, viewer: Account): string | undefined {
  const tag = activity.interestTags.find(own => viewer.interestTags.includes(own))
  if (tag) return `Вам близко: ${tag}`
  const circle = circleOf(world, viewer.id)
  if (insiders(activity).some(id => circle.has(id))) return 'Идёт человек из вашего круга'
  const community = world.communities.get(activity.communityId ?? '')
  return community && isCommunityMember(community, viewer.id) ? `Ваше сообщество: ${community.name}` : undefined
}

interface Search extends Filters, Coordinates {
  /** Metres. */
  radius: number
  sort?: 'match' | 'distance'
}

/**
 * The ids of the meetings found around a point, the nearest first. By "match" the viewer's own ones lead, wherever they
 * are, and what suits the viewer comes before the rest.
 */
export function findActivities(world: World, viewer: Account, { radius, sort, ...search }: Search): string[] {
  const matching = openActivities(world).filter(activity => passes(activity, search))
  const distance = (activity: StoredActivity) => distanceMeters(search, pointFor(activity, viewer.id))
  const around = matching
    .filter(activity => isFindable(world, activity, viewer.id) && distance(activity) <= radius)
    .sort((a, b) => distance(a) - distance(b))
  if (sort !== 'match') return around.map(({ id }) => id)

  const own = matching.filter(activity => isInside(activity, viewer.id)).sort(soonestFirst)
  const others = around.filter(activity => !isInside(activity, viewer.id))
  const suits = (activity: StoredActivity) => reasonFor(world, activity, viewer) !== undefined
  return [...own, ...others.filter(suits), ...others.filter(activity => !suits(activity))].map(({ id }) => id)
}
