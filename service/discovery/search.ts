/** Which meetings a person finds, and what speaks for each of them. */
import { distanceMeters } from '@/lib/geo/geometry'
import type { Coordinates } from '@/lib/records'
import { folded } from '@/lib/text/folded'

import type { StoredActivity } from '../activities/records'
import { insiders, openActivities, pointFor, roleOf } from '../activities/rules'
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

function passes({ startsAt, requiresApproval, title, place, description, interestTags }: StoredActivity, by: Filters) {
  const day = moscowDay(Date.parse(startsAt))
  const text = folded([title, place, description, ...interestTags].join('\n'))
  return (
    (!by.dateFrom || day >= by.dateFrom) &&
    (!by.dateTo || day <= by.dateTo) &&
    (!by.access || requiresApproval === (by.access === 'approval')) &&
    text.includes(folded((by.q ?? '').trim()))
  )
}

const holdsInvitation = (activity: StoredActivity, viewerId: string): boolean =>
  roleOf(activity, viewerId) === 'invited'

/** Public or with an invitation, and not of somebody blocked: the viewer's own ones are no exception. */
export const findableActivities = (world: World, viewerId: string): StoredActivity[] =>
  openActivities(world).filter(
    activity =>
      (activity.visibility === 'public' || holdsInvitation(activity, viewerId)) &&
      !isBlocked(world, activity.hostId, viewerId),
  )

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

/** The ids of the meetings around a point, the nearest first; by "match" invitations lead, then what suits the viewer. */
export function findActivities(world: World, viewer: Account, { radius, sort, ...search }: Search): string[] {
  const distance = (activity: StoredActivity) => distanceMeters(search, pointFor(activity, viewer.id))
  const rank = (activity: StoredActivity) => {
    if (holdsInvitation(activity, viewer.id)) return 0
    return reasonFor(world, activity, viewer) ? 1 : 2
  }
  const around = findableActivities(world, viewer.id)
    .filter(activity => passes(activity, search) && distance(activity) <= radius)
    .sort((a, b) => distance(a) - distance(b))
  if (sort === 'match') around.sort((a, b) => rank(a) - rank(b))
  return around.map(({ id }) => id)
}
