/** What the three kinds of chat share: reading a page of messages, asking for the next one, finding a direct chat. */
import { onDeviceWipe, watchSession } from '../account/deviceWipe'
import { api, path } from '../client/api'
import type { HistoryPage, Message } from '../records'

/** The last loaded lists of chats, in the local cache. */
export const CHAT_LIST_CACHE_KEY = 'chat.v3'

/** Without `hasMore` the service didn't say whether more messages wait. */
export type LoadedHistory = Pick<HistoryPage, 'messages'> & Partial<HistoryPage>

const oldestFirst = (messages: Message[]): Message[] => [...messages].sort((a, b) => a.seq - b.seq)

export function normalizeHistory(answer: Message[] | Partial<HistoryPage> | null | undefined): LoadedHistory {
  if (Array.isArray(answer)) return { messages: oldestFirst(answer) }
  const { messages, hasMore, nextBefore = null } = answer ?? {}
  return { messages: oldestFirst(messages ?? []), hasMore, nextBefore }
}

/** The query, for `withQuery`, of the messages after a known one, else of the page before a cursor, else the newest. */
export function historyQuery(
  before?: string | null,
  afterSeq?: number | null,
): { afterSeq: number } | { before: string } | Record<string, never> {
  if (afterSeq != null) return { afterSeq }
  return before ? { before } : {}
}

interface ThreadAnswer {
  thread?: { id?: string }
  threadId?: string
  id?: string
}

/** The other person by the chat's id: the lists may leave out a chat that is empty, or that the user has removed. */
const openedWith = new Map<string, string>()
onDeviceWipe(() => openedWith.clear())

/** With whom the user has opened this chat since the app's start. */
export const peerIdOf = (threadId: string): string | undefined => openedWith.get(threadId)

/** The direct chat with a person; the service opens it when there is none yet. */
export async function resolveDirectThreadId(userId: string): Promise<string | null> {
  const isSameSession = watchSession()
  const answer = await api.post<ThreadAnswer | undefined>(path`/threads`, { userId }, { repeatable: true })
  const threadId = answer?.thread?.id ?? answer?.threadId ?? answer?.id ?? null
  if (threadId && isSameSession()) openedWith.set(threadId, userId)
  return threadId
}
