/** Communities and posts by the id of a call, for those who may act on them. */
import { forbidden, found } from '../core/refusals'
import type { Account } from '../people/records'
import type { World } from '../world'
import type { StoredCommunity, StoredPost } from './records'

/**
 * The caller passes the rule in, so these functions settle who may act without knowing the roles.
 */
type Right = (community: StoredCommunity, userId: string) => boolean

export const communityOf = (world: World, id: string): StoredCommunity =>
  found(world.communities.get(id), 'Этого сообщества больше нет')

export const postOf = (world: World, id: string): StoredPost => found(world.posts.get(id), 'Этой публикации больше нет')

/**
 * The community is looked up first: a wrong id is reported as missing, and the right is asked only
 * of a community that exists.
 */
export function communityAllowing(world: World, id: string, viewer: Account, hasRight: Right): StoredCommunity {
  const community = communityOf(world, id)
  if (!hasRight(community, viewer.id)) throw forbidden('В этом сообществе у вас нет такого права')
  return community
}

/**
 * A post has no rights of its own. The rule is applied to the community it belongs to, whoever
 * wrote the post.
 */
export function postAllowing(world: World, id: string, viewer: Account, hasRight: Right): StoredPost {
  const post = postOf(world, id)
  communityAllowing(world, post.communityId, viewer, hasRight)
  return post
}
