/** The chats that a person has: their three lists, a new direct one, and the search through all of them. */
import type { ActivityChatRow, ChatRowBase, CommunityChatRow, DirectChatRow, MessageHit } from '@/lib/records'
import { folded } from '@/lib/text/folded'

import { insiders, isInside } from '../activities/rules'
import { isCommunityMember } from '../communities/rules'
import { invalid, notFound } from '../core/refusals'
import { basicsOf } from '../people/rules'
import type { World } from '../world'
import { addressOf, peerIn, refuseBlocked } from './access'
import { chatOf } from './add'
import type { Chat } from './records'
import { isHidden, oneLine, prefsOf, setPrefs, unreadIn } from './rules'

const HITS_LIMIT = 50

/**
 * An empty chat has no last message, so the preview, the time and `lastFromMe` are left out of its
 * row altogether.
 */
function rowBase(chat: Chat, viewerId: string): ChatRowBase {
  const { muted, pinned, unreadMark } = prefsOf(chat, viewerId)
  const last = chat.messages.at(-1)
  return {
    ...{ muted, pinned, unreadMark },
    unread: unreadIn(chat, viewerId).length,
    ...(last && { preview: oneLine(last), time: last.createdAt, lastFromMe: last.senderId === viewerId }),
  }
}

/**
 * Chats of meetings and communities are made with empty `userIds`, so the first condition drops
 * them.
 */
export const directRows = (world: World, viewerId: string): DirectChatRow[] =>
  [...world.chats.values()]
    .filter(chat => chat.userIds.includes(viewerId) && !isHidden(chat, viewerId))
    .map(chat => {
      const peer = basicsOf(world, peerIn(chat, viewerId))
      // The order matters: the person's own `id` comes in with `peer` and is then overwritten by
      // the chat's, so the person stays reachable through `userId`.
      return { ...peer, ...rowBase(chat, viewerId), id: chat.id, userId: peer.id }
    })

export const activityRows = (world: World, viewerId: string): ActivityChatRow[] =>
  [...world.activities.values()]
    .filter(activity => isInside(activity, viewerId))
    .flatMap(activity => {
      const { id, title, type, startsAt, endsAt } = activity
      // Listing makes the chat if the meeting has none yet, so a new meeting has a row before
      // anybody writes. `findMessages` relies on this too.
      const chat = chatOf(world, 'activity', id)
      if (isHidden(chat, viewerId)) return []
      const about = { activityId: id, title, type, startsAt, endsAt, goingCount: insiders(activity).length }
      return { ...rowBase(chat, viewerId), ...about, hasMessages: chat.messages.length > 0 }
    })

export const communityRows = (world: World, viewerId: string): CommunityChatRow[] =>
  [...world.communities.values()]
    .filter(community => isCommunityMember(community, viewerId))
    .flatMap(({ id, name, coverUrl }) => {
      const chat = chatOf(world, 'community', id)
      if (isHidden(chat, viewerId)) return []
      const about = { communityId: id, title: name, coverUrl }
      return { ...rowBase(chat, viewerId), ...about, hasMessages: chat.messages.length > 0 }
    })

/** The one chat of two people. It stands in the opener's list at once, in the other's with the first message. */
export function openThread(world: World, openerId: string, peerId: string): Chat {
  // Has to come before the search below: with two equal ids, that search would accept any direct
  // chat of the opener.
  if (peerId === openerId) throw invalid('Написать самому себе нельзя')
  // Comparing with false refuses an unknown id, which gives undefined, together with a deleted
  // account.
  if (world.accounts.get(peerId)?.deleted !== false) throw notFound('Такого человека здесь нет')
  refuseBlocked(world, openerId, peerId)

  let chat = [...world.chats.values()].find(({ userIds }) => userIds.includes(openerId) && userIds.includes(peerId))
  if (!chat) {
    chat = chatOf(world, 'direct', world.chance.id())
    chat.userIds = [openerId, peerId]
    // Set for a new chat only. Messages are numbered from 1, so the first one already lies beyond
    // 0 and brings the chat into the peer's list.
    setPrefs(chat, peerId, { hiddenUpTo: 0 })
  }
  // Also runs for a chat that was found, so one that the opener had removed comes back. The peer's
  // setting stays as it is.
  setPrefs(chat, openerId, { hiddenUpTo: null })
  return chat
}

/** What people wrote in the chats of the viewer's lists, newest first. */
export function findMessages(world: World, viewerId: string, query: string): MessageHit[] {
  const wanted = folded(query)
  // Built from the lists themselves, so a chat that the viewer has hidden or isn't in can't be
  // searched. The key is the chat's id, which for a meeting or a community is its own.
  const chatNames = new Map([
    ...directRows(world, viewerId).map(({ id, name }) => [id, name] as const),
    ...activityRows(world, viewerId).map(({ activityId, title }) => [activityId, title] as const),
    ...communityRows(world, viewerId).map(({ communityId, title }) => [communityId, title] as const),
  ])
  // The sort is stable, so the reversal before it decides between equal times: of two messages
  // written in one chat at the same moment, the later comes first. The limit is applied last, or
  // it would cut by chat instead of by age.
  return [...chatNames]
    .flatMap(([chatId, chatName]) => {
      // Never undefined: direct rows come from this very map, and the other two lists have just
      // made what it lacked.
      const chat = world.chats.get(chatId)!
      return chat.messages.flatMap(({ id, senderId, text, createdAt }): MessageHit[] => {
        // Lines of the service have no sender, and pictures or polls may have no text, so none of
        // these is a hit.
        if (!senderId || !text || !folded(text).includes(wanted)) return []
        const sender = { senderName: basicsOf(world, senderId).name, mine: senderId === viewerId }
        return [{ id, kind: chat.kind, ...addressOf(chat), chatName, ...sender, text, createdAt }]
      })
    })
    .reverse()
    .sort((a, b) => b.createdAt.localeCompare(a.createdAt))
    .slice(0, HITS_LIMIT)
}
