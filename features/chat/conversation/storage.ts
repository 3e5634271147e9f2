/** What the device keeps of a chat: a copy of its last messages, and the outbox of texts that have not arrived yet. */
import { watchSession } from '@/lib/account/deviceWipe'
import { createQueue } from '@/lib/async/inOrder'
import type { ChatAddress, IsoTime, Message } from '@/lib/records'
import { cacheGet, cacheSet } from '@/lib/storage/cache'

import { chatIdOf } from './chatId'

export interface OutboxEntry {
  clientMessageId: string
  text: string
  replyToId: string | null
  createdAt: IsoTime
}

const KIND_LETTERS = { direct: 't', activity: 'a', community: 'c' }

export function chatKeyOf(match: ChatAddress): string {
  const { kind, id } = chatIdOf(match)
  return `chat:${KIND_LETTERS[kind]}:${id}`
}

async function readList<Item>(key: string): Promise<Item[] | null> {
  const stored = await cacheGet<Item[]>(key)
  return Array.isArray(stored) ? stored : null
}

export const readCopy = (chatKey: string): Promise<Message[] | null> => readList(chatKey)

export const writeCopy = (chatKey: string, messages: Message[]): Promise<void> => cacheSet(chatKey, messages)

const outboxKey = (chatKey: string) => `outbox:${chatKey}`

/** A change reads the outbox and writes it back: of two at once, one would be lost. */
const inOrder = createQueue()

const readOutbox = async (chatKey: string) => (await readList<OutboxEntry>(outboxKey(chatKey))) ?? []

function replaceEntry(chatKey: string, clientMessageId: string, by: OutboxEntry[]): Promise<OutboxEntry[]> {
  const isSameSession = watchSession()
  return inOrder(async () => {
    const others = (await readOutbox(chatKey)).filter(entry => entry.clientMessageId !== clientMessageId)
    const entries = [...others, ...by]
    if (isSameSession()) await cacheSet(outboxKey(chatKey), entries)
    return entries
  })
}

export const outboxList = (chatKey: string): Promise<OutboxEntry[]> => inOrder(() => readOutbox(chatKey))

export const outboxAdd = (chatKey: string, entry: OutboxEntry): Promise<OutboxEntry[]> =>
  replaceEntry(chatKey, entry.clientMessageId, [entry])

export const outboxDrop = (chatKey: string, clientMessageId: string): Promise<OutboxEntry[]> =>
  replaceEntry(chatKey, clientMessageId, [])
