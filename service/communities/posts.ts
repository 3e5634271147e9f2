/** Posts and their comments: adding and removing them, and how they are shown. Nobody is told of them here. */
import type { CommunityPost, PostComment } from '@/lib/records'
import { firstUrl } from '@/lib/text/firstUrl'

import { previewOf } from '../app/linkPreviews'
import { basicsOf } from '../people/rules'
import type { World } from '../world'
import type { StoredComment, StoredPost } from './records'

/**
 * Keeps posts and comments in two maps of the world and shapes the stored records for viewers.
 * addPost fills in what its caller leaves out, while removePost and shownPost both rely on
 * commentsOn to find what hangs under a post. Counts and quotations are worked out at each
 * showing, so no stored post needs an update when a comment comes or goes.
 */
type NewPost = Pick<StoredPost, 'communityId' | 'authorId' | 'text'> & Partial<StoredPost>

export function addPost(world: World, fields: NewPost): StoredPost {
  // The given fields are spread last and win over the defaults. A key present with the value
  // undefined would win as well, so leave it out instead.
  const post: StoredPost = {
    id: fields.id ?? world.chance.id(),
    photoUrls: [],
    hidePreview: false,
    pinned: false,
    createdAt: world.clock.iso(),
    editedAt: null,
    ...fields,
  }
  world.posts.set(post.id, post)
  return post
}

export function removePost(world: World, { id }: StoredPost): void {
  // commentsOn returns a new array, so deleting from the map does not disturb this loop.
  for (const comment of commentsOn(world, id)) world.comments.delete(comment.id)
  world.posts.delete(id)
}

/** The pinned ones first, then the newest. */
export const postsIn = (world: World, communityId: string): StoredPost[] =>
  [...world.posts.values()]
    .filter(post => post.communityId === communityId)
    .reverse()
    .sort((a, b) => Number(b.pinned) - Number(a.pinned) || b.createdAt.localeCompare(a.createdAt))

export const commentsOn = (world: World, postId: string): StoredComment[] =>
  [...world.comments.values()].filter(comment => comment.postId === postId)

export function shownPost(world: World, { authorId, ...post }: StoredPost): CommunityPost {
  // With hidePreview set, the text is not searched for a link at all.
  const link = post.hidePreview ? null : firstUrl(post.text)
  return {
    ...post,
    author: basicsOf(world, authorId),
    linkPreview: link ? previewOf(link) : null,
    commentCount: commentsOn(world, post.id).length,
  }
}

/** A deleted comment is quoted no longer. */
export function shownComment(world: World, { id, authorId, text, createdAt, replyToId }: StoredComment): PostComment {
  const answered = world.comments.get(replyToId ?? '')
  return {
    ...{ id, text, createdAt },
    author: basicsOf(world, authorId),
    replyTo: answered ? { author: basicsOf(world, answered.authorId), text: answered.text } : null,
  }
}
