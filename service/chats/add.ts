/** New chats, messages and polls with nothing decided but what is given. Nobody is told of them here. */
import type { ChatKind, PollWrite } from '@/lib/records'

import type { World } from '../world'
import type { Chat, StoredMessage, StoredPoll } from './records'

/** The chat of a meeting or a community is made when it is first asked for. */
export function chatOf({ chats }: World, kind: ChatKind, id: string): Chat {
  let chat = chats.get(id)
  if (!chat) {
    chat = { id, kind, userIds: [], messages: [], lastSeq: 0, readUpTo: new Map(), prefs: new Map() }
    chats.set(id, chat)
  }
  return chat
}

export type NewMessage = Pick<StoredMessage, 'senderId'> & Partial<Omit<StoredMessage, 'chatId' | 'seq'>>

export function addMessage(world: World, chat: Chat, fields: NewMessage): StoredMessage {
  chat.lastSeq += 1
  const message: StoredMessage = {
    id: fields.id ?? world.chance.id(),
    chatId: chat.id,
    seq: chat.lastSeq,
    text: null,
    imageUrl: null,
    poll: null,
    replyTo: null,
    reactions: new Map(),
    createdAt: world.clock.iso(),
    editedAt: null,
    deleted: false,
    ...fields,
  }
  world.messages.set(message.id, message)
  if (!message.deleted) chat.messages.push(message)
  return message
}

export const newPoll = ({ question, options, multiple }: PollWrite, newId: (text: string) => string): StoredPoll => ({
  question: question.trim(),
  options: options.map(text => ({ id: newId(text), text: text.trim() })),
  multiple,
  closed: false,
  votes: new Map(),
})
