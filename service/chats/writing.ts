/** Writing into a chat, and changing what one has written. */
import type { ChatAddress, MessageWrite } from '@/lib/records'

import { invalid, Refusal } from '../core/refusals'
import type { World } from '../world'
import { type ChatName, writableChat } from './access'
import { addMessage, chatOf, type NewMessage, newPoll } from './add'
import { announce, pushMessage } from './events'
import type { Chat, StoredMessage } from './records'

const emptyMessage = () => new Refusal(400, 'EMPTY_MESSAGE', 'Сообщение пустое')

/**
 * The one way in for people's messages and for lines of the service. The message is stored before
 * anyone is told, so whoever reacts to the event can already find it.
 */
function post(world: World, chat: Chat, fields: NewMessage): StoredMessage {
  const message = addMessage(world, chat, fields)
  announce(world, chat, 'message.created')
  pushMessage(world, chat, message)
  return message
}

/**
 * There is no check of access, since no person is writing. With a null sender the line never
 * counts as unread.
 */
export const addSystemLine = (world: World, activityId: string, text: string): void =>
  void post(world, chatOf(world, 'activity', activityId), { senderId: null, text })

/**
 * Both fields are compared because phones choose clientMessageId themselves, and two people may
 * come up with the same one. The search covers deleted messages too, so repeating a send doesn't
 * bring one back.
 */
function sentBefore(world: World, senderId: string, clientMessageId: string): StoredMessage | undefined {
  for (const message of world.messages.values()) {
    if (message.clientMessageId === clientMessageId && message.senderId === senderId) return message
  }
}

type Content = Omit<MessageWrite, keyof ChatAddress>

export function sendMessage(world: World, name: ChatName, senderId: string, content: Content): StoredMessage {
  const { clientMessageId, imageUrl = null, replyToId, poll } = content
  // Before any refusal: what has arrived stays sent, also when its writer has left the chat since.
  const repeated = clientMessageId && sentBefore(world, senderId, clientMessageId)
  // Nothing is announced or pushed a second time.
  if (repeated) return repeated

  const chat = writableChat(world, name, senderId)
  // Blank text becomes null, so a photo sent with spaces is stored as a photo without words.
  const text = content.text?.trim() || null
  if (!text && !imageUrl && !poll) throw emptyMessage()
  // A quote that leads nowhere is dropped, not refused: the text would stay in the phone's queue for ever.
  const quoted = world.messages.get(replyToId ?? '')
  // A quote from another chat is dropped, which keeps its text from showing to people who aren't
  // in that chat.
  return post(world, chat, {
    ...{ senderId, clientMessageId, text, imageUrl },
    replyTo: quoted?.chatId === chat.id ? quoted : null,
    poll: poll ? newPoll(poll, () => world.chance.id()) : null,
  })
}

export function editMessage(world: World, chat: Chat, message: StoredMessage, text: string): void {
  if (message.poll) throw invalid('Опрос изменить нельзя')
  // This holds for a photo with a caption too: the caption can be changed but not emptied.
  if (!text.trim()) throw emptyMessage()
  // Quotes hold this same object in replyTo, so they show the new text as well.
  message.text = text.trim()
  message.editedAt = world.clock.iso()
  announce(world, chat, 'message.updated')
}

export function deleteMessage(world: World, chat: Chat, message: StoredMessage): void {
  message.deleted = true
  // Only the history loses it. world.messages still has it, and lastSeq stays, so the readers'
  // marks remain valid.
  chat.messages = chat.messages.filter(other => other !== message)
  announce(world, chat, 'message.deleted')
}
