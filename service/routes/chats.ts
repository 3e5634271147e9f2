/** Conversations: the three lists. */
import type { ActivityChatRow, CommunityChatRow, DirectChatRow } from '@/lib/records'

import { insiders, isInside } from '../rules/activities'
import { isHidden, rowBase } from '../rules/chats'
import { isCommunityMember } from '../rules/communities'
import { basicsOf } from '../rules/people'
import type { Routes } from '../server'

export const chatRoutes: Routes = (app, world) => {
  app.get('/threads', async ({ viewer }) => {
    const threads = [...world.chats.values()]
      // The other side hears of a chat with its first message.
      .filter(({ userIds, messages }) => userIds[0] === viewer.id || (userIds[1] === viewer.id && messages.length > 0))
      .filter(({ id }) => !isHidden(world, id, viewer.id))
      .map(({ id, userIds }): DirectChatRow => {
        const other = basicsOf(
          world,
          userIds.find(userId => userId !== viewer.id)!,
        )
        return { ...other, ...rowBase(world, id, viewer.id), id, userId: other.id }
      })
    return { threads }
  })

  app.get('/threads/activities', async ({ viewer }) => {
    const threads = [...world.activities.values()]
      .filter(activity => isInside(activity, viewer.id) && !isHidden(world, activity.id, viewer.id))
      .map((activity): ActivityChatRow => {
        const { id, title, type, startsAt, endsAt } = activity
        const goingCount = insiders(activity).length
        return { ...rowBase(world, id, viewer.id), activityId: id, title, type, startsAt, endsAt, goingCount }
      })
    return { threads }
  })

  app.get('/threads/communities', async ({ viewer }) => {
    const threads = [...world.communities.values()]
      .filter(community => isCommunityMember(community, viewer.id) && !isHidden(world, community.id, viewer.id))
      .map(({ id, name, coverUrl }): CommunityChatRow => ({
        ...rowBase(world, id, viewer.id),
        communityId: id,
        title: name,
        coverUrl,
      }))
    return { threads }
  })
}
