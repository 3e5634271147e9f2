/** A community's posts, and the comments under them. */
import { Type } from '@sinclair/typebox'

import { pageOf } from '../core/pages'
import { found, notFound } from '../core/refusals'
import type { Routes } from '../core/routing'
import { byId, FileUrl, Nullable, Text } from '../core/validation'
import { notify } from '../notifications/live'
import { fullName } from '../people/rules'
import { communityAllowing, communityOf, postAllowing, postOf } from './access'
import { addPost, commentsOn, postsIn, removePost, shownComment, shownPost } from './posts'
import { communityMembers, isCommunityMember, isWriter } from './rules'

/**
 * Serves a community's posts and the comments under them. Lists are handed to pageOf as a function
 * that gives the ordered ids, together with the map of records and a function that shapes one
 * record. Changes to posts pass through communityAllowing or postAllowing with isWriter as the
 * rule, while commenting asks for isCommunityMember. A new post is announced to the joined members
 * and a new comment to the post's author, both with a body and link made by newsOf.
 */
const paged = { ...byId, querystring: Type.Object({ cursor: Type.Optional(Type.String()) }) }
/**
 * Founding a post and editing one share this schema, so an edit must send all three fields and
 * replaces them together.
 */
const withPost = {
  ...byId,
  body: Type.Object({
    text: Text(4000),
    photoUrls: Type.Array(FileUrl, { maxItems: 10 }),
    hidePreview: Type.Boolean(),
  }),
}

/** What a notification says of a text that somebody has written under or as a post. */
const newsOf = (text: string, authorId: string, postId: string) => ({
  body: [...text.replace(/\s+/g, ' ')].slice(0, 140).join(''),
  actorId: authorId,
  data: { userId: authorId, deepLink: `vl-app://community-post/${postId}` },
})

export const postRoutes: Routes = (app, world) => {
  // ── Posts ──

  app.get('/communities/:id/posts', { schema: paged }, async ({ params, query, viewer }) => {
    const community = communityOf(world, params.id)
    const listIds = () => postsIn(world, community.id).map(({ id }) => id)
    const page = pageOf(world, query, world.posts, listIds, post => shownPost(world, post))
    return { ...page, canWrite: isWriter(community, viewer.id) }
  })

  app.post('/communities/:id/posts', { schema: withPost }, async ({ params, body, viewer }) => {
    const community = communityAllowing(world, params.id, viewer, isWriter)
    // The two ids come after the spread, so they win over keys of the same name in the body.
    const post = addPost(world, { ...body, communityId: community.id, authorId: viewer.id })
    const news = { ...newsOf(post.text, viewer.id, post.id), title: `Новая запись: «${community.name}»` }
    for (const userId of communityMembers(community)) notify(world, userId, { ...news, type: 'community_post' })
    return { post: shownPost(world, post) }
  })

  app.get('/community-posts/:id', { schema: byId }, async ({ params, viewer }) => {
    const post = postOf(world, params.id)
    const community = communityOf(world, post.communityId)
    return {
      post: shownPost(world, post),
      canWrite: isWriter(community, viewer.id),
      canComment: isCommunityMember(community, viewer.id),
    }
  })

  app.patch('/community-posts/:id', { schema: withPost }, async ({ params, body, viewer }) => {
    const post = postAllowing(world, params.id, viewer, isWriter)
    // Changes the stored record in place, so the map needs no second write. The pin, the author
    // and createdAt stay as they were.
    Object.assign(post, body, { editedAt: world.clock.iso() })
    return { post: shownPost(world, post) }
  })

  app.delete('/community-posts/:id', { schema: byId }, async ({ params, viewer }) =>
    removePost(world, postAllowing(world, params.id, viewer, isWriter)),
  )

  app.post(
    '/community-posts/:id/pin',
    { schema: { ...byId, body: Type.Object({ pinned: Type.Boolean() }) } },
    async ({ params, body, viewer }) => {
      const post = postAllowing(world, params.id, viewer, isWriter)
      // Pinning leaves editedAt alone, so it does not make a post look edited.
      post.pinned = body.pinned
      return { post: shownPost(world, post) }
    },
  )

  // ── Comments ──

  app.get('/community-posts/:id/comments', { schema: paged }, async ({ params, query, viewer }) => {
    const post = postOf(world, params.id)
    // Outsiders get an empty page instead of a refusal, though shownPost still tells them the
    // number of comments.
    if (!isCommunityMember(communityOf(world, post.communityId), viewer.id)) return { items: [], nextCursor: null }
    const newestFirst = () =>
      commentsOn(world, post.id)
        .map(({ id }) => id)
        .reverse()
    const page = pageOf(world, query, world.comments, newestFirst, comment => shownComment(world, comment))
    // Pages are cut from the newest end, and each is then turned to read downwards. Were a page
    // two long, comments 1 to 5 would come as 4, 5, then 2, 3, then 1.
    return { ...page, items: page.items.reverse() }
  })

  app.post(
    '/community-posts/:id/comments',
    { schema: { ...byId, body: Type.Object({ text: Text(2000), replyToId: Nullable(Type.String()) }) } },
    async ({ params, body, viewer }) => {
      const { id: postId, authorId, communityId } = postAllowing(world, params.id, viewer, isCommunityMember)
      // The answered comment must lie under this same post. One that has been deleted gives
      // undefined here, which differs from postId and is refused too.
      if (body.replyToId && world.comments.get(body.replyToId)?.postId !== postId) {
        throw notFound('Комментария, на который вы отвечаете, больше нет')
      }
      const comment = { ...body, id: world.chance.id(), postId, authorId: viewer.id, createdAt: world.clock.iso() }
      world.comments.set(comment.id, comment)
      // An author who has left or been removed hears nothing of new comments.
      if (isCommunityMember(communityOf(world, communityId), authorId)) {
        notify(world, authorId, {
          ...newsOf(comment.text, viewer.id, postId),
          type: 'community_comment',
          title: `${fullName(viewer)} комментирует вашу запись`,
        })
      }
      return { comment: shownComment(world, comment) }
    },
  )

  app.delete('/community-comments/:id', { schema: byId }, async ({ params, viewer }) => {
    const { id, postId, authorId } = found(world.comments.get(params.id), 'Этого комментария больше нет')
    // Authors may delete their own comments even after leaving the community; for anybody else's
    // the viewer must be a writer there.
    if (authorId !== viewer.id) postAllowing(world, postId, viewer, isWriter)
    // Answers to this comment stay and keep their replyToId, which shownComment then shows as no
    // quotation.
    world.comments.delete(id)
  })
}
