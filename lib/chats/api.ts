/** The calls of chats: inside one conversation, and about the user's list of them. */
import { type ListAnswer, listFrom, recordFrom } from '../client/answers'
import { api, type ApiPath, path, withQuery } from '../client/api'
import { deleteRecord } from '../client/deleteRecord'
import { makeSure } from '../client/whatBecameOf'
import type { ChatAddress, ChatKind, ChatPrefsWrite, Message, MessageHit, Poll, PollWrite, Reaction } from '../records'
import { historyQuery, type LoadedHistory, normalizeHistory } from './history'
import { listChats } from './lists'
import { postMessage } from './postMessage'

// ───────────── One conversation ─────────────

/** What differs between direct chats and those of meetings and communities. */
export interface ChatCalls {
  match: ChatAddress
  /** The newest page, the page before a cursor, or what follows a `seq`. */
  loadMessages: (before?: string, afterSeq?: number) => Promise<LoadedHistory>
  sendMessage: (
    text: string,
    imageUrl?: string | null,
    replyToId?: string | null,
    clientMessageId?: string,
  ) => Promise<Message | undefined>
  editMessage?: (messageId: string, text: string) => Promise<void>
  deleteMessage?: (messageId: string) => Promise<void>
}

function historyPath({ threadId, activityId, communityId }: ChatAddress): ApiPath {
  if (threadId !== undefined) return path`/threads/${threadId}/messages`
  if (activityId !== undefined) return path`/activities/${activityId}/thread/messages`
  return path`/communities/${communityId}/thread/messages`
}

export function chatCalls(match: ChatAddress): Required<ChatCalls> {
  const history = historyPath(match)
  const oneMessage = (id: string) => (history + path`/${id}`) as ApiPath
  return {
    match,
    loadMessages: async (before, afterSeq) =>
      normalizeHistory(await api.get(withQuery(history, historyQuery(before, afterSeq)))),
    async sendMessage(text, imageUrl = null, replyToId = null, clientMessageId) {
      const body = { ...match, text: text || null, imageUrl, replyToId, clientMessageId }
      // A text goes out again with the others that wait, or it would come after those written later.
      const answer = await api.post<{ message?: Message } | undefined>(path`/messages`, body, {
        repeatable: !!imageUrl,
      })
      return answer?.message
    },
    editMessage: (id, text) => api.patch(oneMessage(id), { text }, { repeatable: true }),
    deleteMessage: id => deleteRecord(oneMessage(id)),
  }
}

export const postPoll = (match: ChatAddress, poll: PollWrite): Promise<void> => postMessage({ ...match, poll })

export const postReceipt = (match: ChatAddress, { id, seq }: Message): Promise<void> =>
  api.post(path`/messages/${id}/receipts`, { status: 'read', upToSeq: seq, ...match }, { repeatable: true })

/** Answers all reactions of the message. The emoji that the user has given before is taken back. */
export const postReaction = async (match: ChatAddress, messageId: string, emoji: string): Promise<Reaction[]> =>
  listFrom<Reaction, 'reactions'>(
    recordFrom(await api.post(path`/messages/${messageId}/reactions`, { emoji, ...match })),
    'reactions',
  )

export const postVote = async (messageId: string, optionIds: string[]): Promise<Poll> =>
  recordFrom(await api.post<{ poll: Poll }>(path`/messages/${messageId}/poll/votes`, { optionIds }), 'poll')

// ───────────── The list ─────────────

export const saveChatPrefs = (kind: ChatKind, id: string, prefs: ChatPrefsWrite): Promise<void> =>
  api.patch(path`/chats/${kind}/${id}/prefs`, prefs, { repeatable: true })

/** From the user's own list only. Sent twice, it could take away a message that has come in between. */
export const removeChat = (kind: ChatKind, id: string): Promise<void> =>
  makeSure(api.delete(path`/chats/${kind}/${id}`), async () => {
    const { t1, a1, c1 } = await listChats()
    const listed: Record<ChatKind, string[]> = {
      direct: t1.map(chat => chat.id),
      activity: a1.map(({ activityId }) => activityId),
      community: c1.map(({ communityId }) => communityId),
    }
    return !listed[kind].includes(id)
  })

export const searchMessages = async (query: string): Promise<MessageHit[]> =>
  listFrom(await api.get<ListAnswer<MessageHit, 'items'>>(path`/messages/search?q=${query}`), 'items')
