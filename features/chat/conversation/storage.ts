/** What the device keeps of a chat: a copy of its last messages, and the outbox of texts that have not arrived yet. */
import type { ChatAddress, IsoTime, Message } from '@/lib/records'
import { cacheGet, cacheSet } from '@/lib/storage/cache'
import { storedList } from '@/lib/storage/storedList'

import { chatIdOf } from './chatId'

export interface OutboxEntry {
  clientMessageId: string
  text: string
  replyToId: string | null
  createdAt: IsoTime
  /** By the service: it waits for its writer, not for the line. */
  isRefused?: boolean
}

const KIND_LETTERS = { direct: 't', activity: 'a', community: 'c' }

export function chatKeyOf(match: ChatAddress): string {
  const { kind, id } = chatIdOf(match)
  return `chat:${KIND_LETTERS[kind]}:${id}`
}

export async function readCopy(chatKey: string): Promise<Message[] | null> {
  const stored = await cacheGet<Message[]>(chatKey)
  return Array.isArray(stored) ? stored : null
}

export const writeCopy = (chatKey: string, messages: Message[]): Promise<void> => cacheSet(chatKey, messages)

const outboxOf = (chatKey: string) => storedList<OutboxEntry>(`outbox:${chatKey}`)

const without = (entries: OutboxEntry[], clientMessageId: string) =>
  entries.filter(entry => entry.clientMessageId !== clientMessageId)

export const outboxList = (chatKey: string): Promise<OutboxEntry[]> => outboxOf(chatKey).read()

export const outboxAdd = (chatKey: string, entry: OutboxEntry): Promise<OutboxEntry[]> =>
  outboxOf(chatKey).edit(entries => [...without(entries, entry.clientMessageId), entry])

export const outboxRefuse = (chatKey: string, clientMessageId: string): Promise<OutboxEntry[]> =>
  outboxOf(chatKey).edit(entries =>
    entries.map(entry => (entry.clientMessageId === clientMessageId ? { ...entry, isRefused: true } : entry)),
  )

export const outboxDrop = (chatKey: string, clientMessageId: string): Promise<OutboxEntry[]> =>
  outboxOf(chatKey).edit(entries => without(entries, clientMessageId))
