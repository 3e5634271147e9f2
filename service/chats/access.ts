/** Who is in a chat, and the chat or message that a call names, or the refusal that its caller gets. */
import type { ChatAddress, ChatKind } from '@/lib/records'

import { takesPart } from '../activities/rules'
import { communityMembers } from '../communities/rules'
import { forbidden, found, invalid, notFound, Refusal } from '../core/refusals'
import { isBlocked } from '../people/rules'
import type { World } from '../world'
import { chatOf } from './add'
import type { Chat, StoredMessage } from './records'

export type ChatName = Pick<Chat, 'kind' | 'id'>

type AddressField = keyof ChatAddress

const ADDRESS_FIELDS = {
  direct: 'threadId',
  activity: 'activityId',
  community: 'communityId',
} as const satisfies Record<ChatKind, AddressField>

export const addressOf = ({ kind, id }: ChatName): ChatAddress =>
  kind === 'direct' ? { threadId: id } : kind === 'activity' ? { activityId: id } : { communityId: id }

export function chatNamedBy(address: Partial<Record<AddressField, string>>): ChatName {
  const [name, ...others] = (Object.keys(ADDRESS_FIELDS) as ChatKind[]).flatMap(kind => {
    const id = address[ADDRESS_FIELDS[kind]]
    return id ? [{ kind, id }] : []
  })
  if (!name || others.length > 0) throw invalid('Непонятно, о каком чате речь')
  return name
}

/** The ids of everybody who reads and writes there; none when there is no such chat. */
export function peopleIn(world: World, { kind, id }: ChatName): string[] {
  if (kind === 'direct') return world.chats.get(id)?.userIds ?? []
  if (kind === 'community') {
    const community = world.communities.get(id)
    return community ? communityMembers(community) : []
  }
  const activity = world.activities.get(id)
  return activity ? [...activity.members.keys()].filter(userId => takesPart(activity, userId)) : []
}

/** The other person of a direct chat. */
export const peerIn = ({ userIds }: Chat, userId: string): string => userIds.find(id => id !== userId)!

/** The chat, if the viewer is in it. */
export function ownChat(world: World, name: ChatName, viewerId: string): Chat {
  const people = peopleIn(world, name)
  if (people.length === 0) throw notFound('Этого чата больше нет')
  if (!people.includes(viewerId)) throw forbidden('Чат видят только участники')
  return chatOf(world, name.kind, name.id)
}

/** The same words for both sides: the blocked person isn't told. */
export function refuseBlocked(world: World, viewerId: string, peerId: string): void {
  if (isBlocked(world, viewerId, peerId)) throw new Refusal(403, 'BLOCKED', 'Этому человеку нельзя написать')
}

/** The chat, if the viewer may add anything to it. After a block a direct chat can only be read. */
export function writableChat(world: World, name: ChatName, viewerId: string): Chat {
  const chat = ownChat(world, name, viewerId)
  if (chat.kind === 'direct') refuseBlocked(world, viewerId, peerIn(chat, viewerId))
  return chat
}

const GONE = 'Этого сообщения больше нет'

export function messageIn(world: World, chat: Chat, id: string): StoredMessage {
  const message = world.messages.get(id)
  if (message?.chatId !== chat.id || message.deleted) throw notFound(GONE)
  return message
}

export function ownMessage(world: World, chat: Chat, id: string, viewerId: string): StoredMessage {
  const message = messageIn(world, chat, id)
  if (message.senderId !== viewerId) throw forbidden('Это может только автор сообщения')
  return message
}

/** For a call that names the message alone. */
export const chatHolding = (world: World, messageId: string): Chat =>
  found(world.chats.get(world.messages.get(messageId)?.chatId ?? ''), GONE)
