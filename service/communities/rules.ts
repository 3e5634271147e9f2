/** Communities as their viewers see them. */
import { canEdit, canHost } from '@/lib/people/rights'
import type { Community, CommunityRole } from '@/lib/records'

import { basicsOf } from '../people/rules'
import type { World } from '../world'
import type { CommunityMembership, StoredCommunity } from './records'

export const withStatus = ({ members }: StoredCommunity, status: CommunityMembership['status']): string[] =>
  [...members].filter(([, membership]) => membership.status === status).map(([id]) => id)

export const communityMembers = (community: StoredCommunity): string[] => withStatus(community, 'joined')

export const isCommunityMember = ({ members }: StoredCommunity, userId: string): boolean =>
  members.get(userId)?.status === 'joined'

/** By their own wish or not: whoever never was a member has not left. */
export const hasLeft = ({ members }: StoredCommunity, userId: string): boolean =>
  ['left', 'removed'].includes(members.get(userId)?.status ?? '')

export function communityRole({ members }: StoredCommunity, userId: string): CommunityRole {
  const membership = members.get(userId)
  return membership?.status === 'joined' ? (membership.role ?? 'member') : 'none'
}

export const isCommunityOwner = ({ ownerId }: StoredCommunity, userId: string): boolean => ownerId === userId

/** Changes the community, and decides who is in it. */
export const isEditor = (community: StoredCommunity, userId: string): boolean =>
  canEdit(communityRole(community, userId))

/** Holds meetings in its name, publishes posts, and may change or take down anybody's. */
export const isWriter = (community: StoredCommunity, userId: string): boolean =>
  canHost(communityRole(community, userId))

export function communityFor(world: World, community: StoredCommunity, viewerId: string): Community {
  const { id, ownerId, members, name, description, city, coverUrl, interestTags, requiresApproval } = community
  const status = members.get(viewerId)?.status
  return {
    ...{ id, name, description, city, coverUrl, interestTags, requiresApproval },
    memberCount: communityMembers(community).length,
    pendingCount: isEditor(community, viewerId) ? withStatus(community, 'pending').length : undefined,
    owner: basicsOf(world, ownerId),
    myRole: communityRole(community, viewerId),
    myMembershipStatus: status === 'left' || status === 'removed' ? undefined : status,
  }
}

/** Those with the most members first. */
export const byMembers = (a: StoredCommunity, b: StoredCommunity): number =>
  communityMembers(b).length - communityMembers(a).length
