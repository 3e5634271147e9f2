/** Messages as a reader sees them, page by page. */
import type { HistoryPage, Message, MessageQuote, Poll, Reaction } from '@/lib/records'

import { previewOf } from '../app/linkPreviews'
import { invalid } from '../core/refusals'
import { basicsOf } from '../people/rules'
import type { World } from '../world'
import type { Chat, StoredMessage, StoredPoll } from './records'
import { oneLine } from './rules'

const PAGE_SIZE = 50
const LINK = /(?:https?:\/\/|www\.)\S+/i

/**
 * The reactions are kept by person, so a count is a number of people. The emojis stand in the
 * order of the map's entries, each once: 🔥, 👍, 🔥 gives 🔥 with two and 👍 with one.
 */
export function reactionsFor({ reactions }: StoredMessage, viewerId: string): Reaction[] {
  const given = [...reactions.values()]
  return [...new Set(given)].map(emoji => ({
    emoji,
    count: given.filter(other => other === emoji).length,
    mine: reactions.get(viewerId) === emoji,
  }))
}

/** Totals only: who chose what is told to nobody. */
export function pollFor({ question, options, multiple, closed, votes }: StoredPoll, viewerId: string): Poll {
  // A voter may hold several options, so these can outnumber `voters`: two people who pick two and
  // one make three votes.
  const chosen = [...votes.values()].flat()
  return {
    ...{ question, multiple, closed },
    options: options.map(({ id, text }) => ({
      id,
      text,
      votes: chosen.filter(other => other === id).length,
      mine: votes.get(viewerId)?.includes(id) ?? false,
    })),
    voters: votes.size,
    voted: votes.has(viewerId),
  }
}

const senderNameOf = (world: World, { senderId }: StoredMessage) =>
  senderId ? basicsOf(world, senderId).name : undefined

function quoteOf(world: World, message: StoredMessage): MessageQuote {
  const { id, text, imageUrl, poll, deleted } = message
  const senderName = senderNameOf(world, message)
  // A quote is built from the quoted message as it is now, so deleting that one also empties the
  // replies to it. A poll has its line in place of a text.
  return deleted ? { id, senderName, deleted } : { id, senderName, imageUrl, text: poll ? oneLine(message) : text }
}

function statusOf(world: World, { chatId, senderId, seq }: StoredMessage): Message['status'] {
  const receipts = [...(world.chats.get(chatId)?.readUpTo ?? [])]
  // One reader other than the sender is enough, also in a group. A receipt up to 5 covers number 5
  // but not 6.
  return receipts.some(([readerId, upTo]) => readerId !== senderId && upTo >= seq) ? 'read' : 'delivered'
}

export function messageFor(world: World, message: StoredMessage, viewerId: string): Message {
  const { id, clientMessageId, seq, senderId, text, imageUrl, poll, replyTo, createdAt, editedAt } = message
  // The status and the `clientMessageId` go to the writer alone.
  const mine = senderId === viewerId
  const link = text?.match(LINK)?.[0]
  return {
    ...{ id, seq, senderId, mine, text, imageUrl, createdAt, editedAt },
    ...(mine && { clientMessageId, status: statusOf(world, message) }),
    kind: senderId ? undefined : 'system',
    senderName: senderNameOf(world, message),
    replyToId: replyTo?.id ?? null,
    replyTo: replyTo && quoteOf(world, replyTo),
    poll: poll && pollFor(poll, viewerId),
    linkPreview: link ? previewOf(link) : null,
    reactions: reactionsFor(message, viewerId),
  }
}

interface HistoryQuery {
  afterSeq?: number
  before?: string
}

/** A cursor holds the `seq` at which its page began, so what is written or deleted meanwhile shifts nothing. */
function seqOf(cursor: string): number {
  const seq = /^seq:(\d+)$/.exec(cursor)?.[1]
  if (!seq) throw invalid('Эту страницу переписки не найти')
  return Number(seq)
}

export function historyFor(world: World, { messages }: Chat, query: HistoryQuery, viewerId: string): HistoryPage {
  const { afterSeq, before } = query
  // With `afterSeq` given, `before` isn't even parsed, so a broken cursor beside it is no error.
  const below = before && afterSeq === undefined ? seqOf(before) : Infinity
  const asked = messages.filter(({ seq }) => seq > (afterSeq ?? 0) && seq < below)
  // Keeps the newest part of what was asked for, also after `afterSeq`: a reader who is 120 behind
  // gets the last 50 and learns from `hasMore` that there is a gap.
  const page = asked.slice(-PAGE_SIZE)
  const [first] = page
  // `nextBefore` looks at the whole chat and `hasMore` at the question. After 70 of 120 nothing
  // more was asked for, yet `seq:71` still leads to the older messages.
  return {
    messages: page.map(message => messageFor(world, message, viewerId)),
    hasMore: asked.length > PAGE_SIZE,
    nextBefore: first && first !== messages[0] ? `seq:${first.seq}` : null,
  }
}
