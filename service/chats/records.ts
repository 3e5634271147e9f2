/** What the service remembers of chats. */
import type { ChatKind, IsoTime, Poll } from '@/lib/records'

export interface StoredPoll extends Pick<Poll, 'question' | 'multiple' | 'closed'> {
  options: { id: string; text: string }[]
  /** The ids of the options that each person chose. */
  votes: Map<string, string[]>
}

export interface StoredMessage {
  id: string
  chatId: string
  seq: number
  /** null on a line of the service itself. */
  senderId: string | null
  clientMessageId?: string
  text: string | null
  imageUrl: string | null
  poll: StoredPoll | null
  replyTo: StoredMessage | null
  /** The emoji of each person. */
  reactions: Map<string, string>
  createdAt: IsoTime
  editedAt: IsoTime | null
  /** It has left the history, but quotes and repeated sends still find it. */
  deleted: boolean
}

export interface ChatPrefs {
  muted: boolean
  pinned: boolean
  unreadMark: boolean
  /** Kept off the list until a message above this `seq` comes. */
  hiddenUpTo: number | null
}

export interface Chat {
  /** A thread of its own, or the id of the meeting or the community. */
  id: string
  kind: ChatKind
  /** The two people of a direct chat. */
  userIds: string[]
  /** Oldest first, without the deleted ones. */
  messages: StoredMessage[]
  /** A deleted message keeps its number: a phone that knows it would never ask for a successor with the same one. */
  lastSeq: number
  /** The newest `seq` that each person has read. */
  readUpTo: Map<string, number>
  prefs: Map<string, ChatPrefs>
}

export const chatRecords = () => ({
  chats: new Map<string, Chat>(),
  /** Those of all chats by their ids, the deleted ones too. */
  messages: new Map<string, StoredMessage>(),
})
