/** Communities: finding them and their page. */
import { Type } from '@sinclair/typebox'

import { pageOf } from '../core/pages'
import { found } from '../core/refusals'
import type { Routes } from '../core/routing'
import { byMembers, communityFor, isCommunityMember } from './rules'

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
      const text = q.trim().toLowerCase()
      return pageOf(
        world,
        query,
        () =>
          [...world.communities.values()]
            .filter(({ name, description }) => `${name}\n${description}`.toLowerCase().includes(text))
            .filter(({ interestTags }) => !tag || interestTags.includes(tag.toLowerCase()))
            .sort(byMembers)
            .map(({ id }) => id),
        id => {
          const community = world.communities.get(id)
          return community && communityFor(world, community, viewer.id)
        },
      )
    },
  )

  app.get(
    '/communities/:id',
    { schema: { params: Type.Object({ id: Type.String() }) } },
    async ({ params, viewer }) => {
      const community = found(world.communities.get(params.id), 'Этого сообщества больше нет')
      return { community: communityFor(world, community, viewer.id) }
    },
  )
}
