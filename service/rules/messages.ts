/** Writing into a chat: everybody in it hears of it at once. */
import type { ChatAddress, PushData } from '@/lib/records'

import { sendEvent, sendPush } from '../live'
import type { Chat, StoredMessage, World } from '../world/world'
import { insiders } from './activities'
import { chatOf, prefsOf } from './chats'
import { communityMembers } from './communities'
import { accountOf, basicsOf } from './people'

export function addressOf({ id, kind }: Chat): ChatAddress {
  if (kind === 'direct') return { threadId: id }
  return kind === 'activity' ? { activityId: id } : { communityId: id }
}

/** The ids of everybody who reads and writes there. */
export function peopleIn(world: World, { id, kind, userIds }: Chat): string[] {
  if (kind === 'direct') return userIds
  const activity = world.activities.get(id)
  if (activity) return insiders(activity)
  const community = world.communities.get(id)
  return community ? communityMembers(community) : []
}

export type MessageContent = Partial<Pick<StoredMessage, 'text' | 'imageUrl' | 'pollQuestion'>>

/** Without a sender it is a line of the service itself, which pushes nothing. */
export function addMessage(world: World, chat: Chat, senderId: string | null, content: MessageContent): StoredMessage {
  const message: StoredMessage = {
    text: null,
    imageUrl: null,
    pollQuestion: null,
    ...content,
    id: world.chance.id(),
    seq: (chat.messages.at(-1)?.seq ?? 0) + 1,
    senderId,
    createdAt: world.clock.iso(),
  }
  chat.messages.push(message)

  const people = peopleIn(world, chat)
  const address = addressOf(chat)
  const payload = { ...address, messageId: message.id, seq: message.seq }
  sendEvent(world, people, { type: 'message.created', payload })
  if (senderId) pushMessage(world, chat, people, senderId, message)
  return message
}

function pushMessage(world: World, chat: Chat, people: string[], senderId: string, message: StoredMessage): void {
  const { communityId, ...address } = addressOf(chat)
  const data: PushData = { type: 'message', ...address }
  if (communityId) data.deepLink = `vl-app://community-chat/${communityId}`
  const body = message.text ?? (message.pollQuestion ? `Опрос: ${message.pollQuestion}` : 'Фото')
  for (const userId of people) {
    const wantsIt = accountOf(world, userId).notificationSettings.messages && !prefsOf(chat, userId).muted
    if (userId !== senderId && wantsIt) sendPush(world, userId, basicsOf(world, senderId).name, body, data)
  }
}

export const addSystemLine = (world: World, activityId: string, text: string): void =>
  void addMessage(world, chatOf(world, 'activity', activityId), null, { text })
