/** What the device keeps of a chat: a copy of its last messages, and the outbox of texts that have not arrived yet. */
import type { ChatAddress, IsoTime, Message } from '@/lib/records'
import { cacheGet, cacheGetAll, cacheKeys, cacheSet } from '@/lib/storage/cache'
import { storedList } from '@/lib/storage/storedList'

import { chatIdOf } from './chatId'

export interface OutboxEntry {
  clientMessageId: string
  text: string
  replyToId: string | null
  createdAt: IsoTime
  /** By the service: it waits for its writer, not for the line. */
  isRefused?: boolean
  /** Its writer knows that it waits. */
  isTold?: boolean
}

const KIND_LETTERS = { direct: 't', activity: 'a', community: 'c' }
const OUTBOX_KEY = /^outbox:chat:(.):(.+)$/

export function chatKeyOf(match: ChatAddress): string {
  const { kind, id } = chatIdOf(match)
  return `chat:${KIND_LETTERS[kind]}:${id}`
}

export async function readCopy(chatKey: string): Promise<Message[] | null> {
  const stored = await cacheGet<Message[]>(chatKey)
  return Array.isArray(stored) ? stored : null
}

export const writeCopy = (chatKey: string, messages: Message[]): Promise<void> => cacheSet(chatKey, messages)

/** For a text that arrives while its chat is closed: opened without a network, the chat would show it nowhere. */
export const addToCopy = (chatKey: string, sent: Message): Promise<Message[]> =>
  storedList<Message>(chatKey).edit(messages => [...messages.filter(({ id }) => id !== sent.id), sent])

const storedOutbox = (chatKey: string) => storedList<OutboxEntry>(`outbox:${chatKey}`)

const without = (entries: OutboxEntry[], clientMessageId: string) =>
  entries.filter(entry => entry.clientMessageId !== clientMessageId)

export const outboxList = (chatKey: string): Promise<OutboxEntry[]> => storedOutbox(chatKey).read()

export const outboxAdd = (chatKey: string, entry: OutboxEntry): Promise<OutboxEntry[]> =>
  storedOutbox(chatKey).edit(entries => [...without(entries, entry.clientMessageId), entry])

/** One that has left the list meanwhile stays away. */
export const outboxChange = (chatKey: string, changed: OutboxEntry): Promise<OutboxEntry[]> =>
  storedOutbox(chatKey).edit(entries =>
    entries.map(entry => (entry.clientMessageId === changed.clientMessageId ? changed : entry)),
  )

export const outboxDrop = (chatKey: string, clientMessageId: string): Promise<OutboxEntry[]> =>
  storedOutbox(chatKey).edit(entries => without(entries, clientMessageId))

/** The chats in which texts wait. */
export async function listUnsent(): Promise<ChatAddress[]> {
  const keys = (await cacheKeys()).filter(key => OUTBOX_KEY.test(key))
  const lists = await cacheGetAll(keys)
  return keys
    .filter((_, index) => (lists[index] as OutboxEntry[] | null)?.length)
    .map(key => {
      const [, letter, id = ''] = OUTBOX_KEY.exec(key)!
      if (letter === KIND_LETTERS.direct) return { threadId: id }
      return letter === KIND_LETTERS.activity ? { activityId: id } : { communityId: id }
    })
}
