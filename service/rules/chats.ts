/** Chats as their readers see them: what is unread, and what a row of the list says. */
import type { ChatKind, ChatRowBase } from '@/lib/records'

import type { Chat, ChatPrefs, StoredMessage, World } from '../world/world'

const NO_PREFS: ChatPrefs = { muted: false, pinned: false, unreadMark: false, hiddenUpTo: 0 }

export const prefsOf = (chat: Chat, userId: string): ChatPrefs => chat.prefs.get(userId) ?? NO_PREFS

/** The chat of a meeting or a community begins with its first message. */
export function chatOf({ chats }: World, kind: ChatKind, id: string): Chat {
  let chat = chats.get(id)
  if (!chat) {
    chat = { id, kind, userIds: [], messages: [], readUpTo: new Map(), prefs: new Map() }
    chats.set(id, chat)
  }
  return chat
}

/** Messages of others above the reader's last receipt. The meeting, the list and the app's badge all count so. */
export function unreadCount({ chats }: World, chatId: string, userId: string): number {
  const chat = chats.get(chatId)
  const readUpTo = chat?.readUpTo.get(userId) ?? 0
  const isUnread = ({ seq, senderId }: StoredMessage) => seq > readUpTo && senderId !== null && senderId !== userId
  return chat?.messages.filter(isUnread).length ?? 0
}

const previewOf = ({ text, pollQuestion }: StoredMessage): string =>
  pollQuestion ? `Опрос: ${pollQuestion}` : text || 'Фото'

export function rowBase(world: World, chatId: string, userId: string): ChatRowBase & { hasMessages: boolean } {
  const chat = world.chats.get(chatId)
  const last = chat?.messages.at(-1)
  const { muted, pinned, unreadMark } = chat ? prefsOf(chat, userId) : NO_PREFS
  return {
    unread: unreadCount(world, chatId, userId),
    unreadMark,
    muted,
    pinned,
    preview: last && previewOf(last),
    time: last?.createdAt,
    lastFromMe: last?.senderId === userId,
    hasMessages: last !== undefined,
  }
}

/** Removed from the reader's list, and silent since. */
export function isHidden({ chats }: World, chatId: string, userId: string): boolean {
  const chat = chats.get(chatId)
  if (!chat) return false
  const { hiddenUpTo } = prefsOf(chat, userId)
  return hiddenUpTo > 0 && (chat.messages.at(-1)?.seq ?? 0) <= hiddenUpTo
}
