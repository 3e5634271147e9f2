/** Communities: finding them, their page and meetings, founding, changing and closing them. */
import { Type } from '@sinclair/typebox'

import type { CommunityWrite } from '@/lib/records'
import { folded } from '@/lib/text/folded'

import type { StoredActivity } from '../activities/records'
import { activityFor, canSee, isHidden, isOpen, roleOf, soonestFirst, statusOf } from '../activities/rules'
import { pageOf } from '../core/pages'
import type { Routes } from '../core/routing'
import { byId, FileUrl, Nullable, OneOf, Text } from '../core/validation'
import { communityAllowing, communityOf } from './access'
import { removePost } from './posts'
import type { StoredCommunity } from './records'
import { byMembers, communityFor, isCommunityMember, isCommunityOwner, isEditor, withStatus } from './rules'

/**
 * Answers for communities as a whole: finding, showing, founding, changing and closing them, and
 * listing their activities. communityFor shapes a community for the viewer, so roles and pending
 * counts differ from one viewer to the next. Founding and changing both pass the body through
 * settingsOf, which the tag search relies on. Closing reaches beyond the community's own record,
 * into posts, activities and chats.
 */
const CommunityBody = Type.Object({
  name: Text(120),
  description: Nullable(Text(2000)),
  city: Nullable(Text(120)),
  coverUrl: Nullable(FileUrl),
  interestTags: Type.Array(Text(40), { maxItems: 50 }),
  requiresApproval: Type.Boolean(),
})

/** Tags are looked up in lower case. */
const settingsOf = (write: CommunityWrite): CommunityWrite => ({
  ...write,
  interestTags: [...new Set(write.interestTags.map(tag => tag.toLowerCase()))],
})

export const communityRoutes: Routes = (app, world) => {
  app.get('/me/communities', async ({ viewer }) => ({
    items: [...world.communities.values()]
      .filter(community => isCommunityMember(community, viewer.id))
      .map(community => communityFor(world, community, viewer.id)),
  }))

  app.get(
    '/communities',
    {
      schema: {
        querystring: Type.Object({
          q: Type.Optional(Type.String()),
          tag: Type.Optional(Type.String()),
          cursor: Type.Optional(Type.String()),
        }),
      },
    },
    async ({ query, viewer }) => {
      const { q = '', tag } = query
      const text = folded(q.trim())
      // The words may match any part of the name or description, but a tag must match whole:
      // "Кофе" finds "кофе", "коф" does not.
      const listIds = () =>
        [...world.communities.values()]
          .filter(({ name, description }) => folded(`${name}\n${description ?? ''}`).includes(text))
          .filter(({ interestTags }) => !tag || interestTags.includes(tag.toLowerCase()))
          .sort(byMembers)
          .map(({ id }) => id)
      return pageOf(world, query, world.communities, listIds, community => communityFor(world, community, viewer.id))
    },
  )

  app.get('/communities/:id', { schema: byId }, async ({ params, viewer }) => ({
    community: communityFor(world, communityOf(world, params.id), viewer.id),
  }))

  app.post('/communities', { schema: { body: CommunityBody } }, async ({ body, viewer }) => {
    // Ownership is kept twice: isCommunityOwner reads ownerId, while editing and writing rights
    // come from the role in `members`. Without the joined owner entry, founders could not edit
    // their own community.
    const community: StoredCommunity = {
      ...settingsOf(body),
      id: world.chance.id(),
      ownerId: viewer.id,
      members: new Map([[viewer.id, { role: 'owner', status: 'joined' }]]),
    }
    world.communities.set(community.id, community)
    return communityFor(world, community, viewer.id)
  })

  app.patch('/communities/:id', { schema: { ...byId, body: CommunityBody } }, async ({ params, body, viewer }) => {
    const community = communityAllowing(world, params.id, viewer, isEditor)
    // Must be worked out before the assignment below, after which the old requiresApproval is gone
    // and this would always be false.
    const opens = community.requiresApproval && !body.requiresApproval
    Object.assign(community, settingsOf(body))
    // Once approval is no longer needed, those who were waiting are let in. Rejected and removed
    // people keep their status.
    for (const id of opens ? withStatus(community, 'pending') : []) {
      community.members.set(id, { role: null, status: 'joined' })
    }
    return { community: communityFor(world, community, viewer.id) }
  })

  app.delete('/communities/:id', { schema: byId }, async ({ params, viewer }) => {
    const { id } = communityAllowing(world, params.id, viewer, isCommunityOwner)
    // A Map may lose the current entry while it is being walked, so no copy is needed. removePost
    // takes the comments along.
    for (const post of world.posts.values()) if (post.communityId === id) removePost(world, post)
    // Activities outlive the community and lose just their tie to it.
    for (const activity of world.activities.values()) if (activity.communityId === id) activity.communityId = null
    // The chat is looked up under the community's own id.
    world.chats.delete(id)
    world.communities.delete(id)
  })

  app.get(
    '/communities/:id/activities',
    {
      schema: {
        ...byId,
        querystring: Type.Object({
          scope: Type.Optional(OneOf('upcoming', 'past')),
          cursor: Type.Optional(Type.String()),
        }),
      },
    },
    async ({ params, query, viewer }) => {
      const community = communityOf(world, params.id)
      // Members may know of meetings by link; outsiders only of those that they have a part in.
      const isListed = (activity: StoredActivity) =>
        isCommunityMember(community, viewer.id)
          ? canSee(activity, viewer.id)
          : activity.visibility === 'public' || roleOf(activity, viewer.id) !== undefined
      // What the viewer may not see or has hidden is dropped before paging, so it takes no place
      // on a page.
      const held = [...world.activities.values()]
        .filter(activity => activity.communityId === community.id && isListed(activity))
        .filter(activity => !isHidden(world, activity, viewer.id))
        .sort(soonestFirst)
      // Past meetings are the completed ones in reverse, the latest first; without a scope the
      // open ones are given, as for 'upcoming'. A meeting that is neither completed nor open is in
      // neither list.
      const listed =
        query.scope === 'past'
          ? held.filter(activity => statusOf(world, activity) === 'completed').reverse()
          : held.filter(activity => isOpen(world, activity))
      const listIds = () => listed.map(({ id }) => id)
      return pageOf(world, query, world.activities, listIds, activity => activityFor(world, activity, viewer))
    },
  )
}
