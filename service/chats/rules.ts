/** What a chat is to each reader: their own settings, what is unread, and a message in one line. */
import type { World } from '../world'
import type { Chat, ChatPrefs, StoredMessage } from './records'

const NO_PREFS: ChatPrefs = { muted: false, pinned: false, unreadMark: false, hiddenUpTo: null }

export const prefsOf = (chat: Chat, userId: string): ChatPrefs => chat.prefs.get(userId) ?? NO_PREFS

export function setPrefs(chat: Chat, userId: string, changes: Partial<ChatPrefs>): void {
  chat.prefs.set(userId, { ...prefsOf(chat, userId), ...changes })
}

/** Removed from the reader's list, and silent since. */
export function isHidden(chat: Chat, userId: string): boolean {
  const { hiddenUpTo } = prefsOf(chat, userId)
  return hiddenUpTo !== null && chat.lastSeq <= hiddenUpTo
}

/** Messages of others above the reader's last receipt. */
export function unreadIn({ messages, readUpTo }: Chat, userId: string): StoredMessage[] {
  const read = readUpTo.get(userId) ?? 0
  return messages.filter(({ seq, senderId }) => seq > read && senderId !== null && senderId !== userId)
}

/** The meeting, the list and the app's badge all count so. */
export function unreadCount({ chats }: World, chatId: string, userId: string): number {
  const chat = chats.get(chatId)
  return chat ? unreadIn(chat, userId).length : 0
}

export const oneLine = ({ text, poll }: StoredMessage): string =>
  poll ? `Опрос: ${poll.question}` : (text?.replace(/\s+/g, ' ') ?? 'Фото')
