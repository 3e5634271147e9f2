/**
 * The service's messages that a conversation holds, and how each kind of answer joins them. One rule governs all: from
 * the oldest message up to `anchor` none is missing.
 */
import type { LoadedHistory } from '@/lib/chats/history'
import type { Message } from '@/lib/records'

const COPY_SIZE = 60

interface History {
  /** Oldest first. Above `anchor` stand only messages that arrived ahead of others. */
  messages: Message[]
  /** The `seq` after which a tail asks. */
  anchor: number
  /** The `seq` at which the newest page began; null until one has been loaded. */
  pageStart: number | null
  /** Of the next older page. */
  cursor: string | null
}

export const NO_HISTORY: History = { messages: [], anchor: 0, pageStart: null, cursor: null }

export const newestSeq = (messages: readonly Message[]): number => messages.at(-1)?.seq ?? 0

function merged(held: Message[], come: Message[]): Message[] {
  const heldIds = new Set(held.map(({ id }) => id))
  return [...held, ...come.filter(({ id }) => !heldIds.has(id))].sort((a, b) => a.seq - b.seq)
}

/** Adds messages that follow the anchor without a gap. */
export const withTail = (history: History, tail: Message[]): History => ({
  ...history,
  messages: merged(history.messages, tail),
  anchor: Math.max(history.anchor, newestSeq(tail)),
})

/** Adds the answer to a send. What others wrote just before it may not be here yet: then the anchor stays. */
export function withSent(history: History, sent: Message): History {
  if (sent.seq <= history.anchor) return history
  if (sent.seq === history.anchor + 1) return withTail(history, [sent])
  return { ...history, messages: merged(history.messages, [sent]) }
}

/**
 * Takes the newest page. Within its span it is the truth: what it lacks was deleted. Newer messages stay when they were
 * not there `before` it was asked for, and older ones, if wanted, when they join it.
 */
export function withNewestPage(
  history: History,
  { messages: page, nextBefore = null }: LoadedHistory,
  before: Message[],
  keepsOlder: boolean,
): History {
  const pageStart = page[0]?.seq ?? 0
  const anchor = newestSeq(page)
  const pageIds = new Set(page.map(({ id }) => id))
  const joinsOlder =
    keepsOlder &&
    history.pageStart !== null &&
    nextBefore !== null &&
    history.messages.some(({ id, seq }) => seq <= history.anchor && pageIds.has(id))

  const idsBefore = new Set(before.map(({ id }) => id))
  const older = joinsOlder ? history.messages.filter(({ seq }) => seq < pageStart) : []
  const newer = history.messages.filter(({ id, seq }) => seq > anchor && !idsBefore.has(id))
  return {
    messages: [...older, ...page, ...newer],
    anchor,
    pageStart,
    cursor: joinsOlder ? history.cursor : nextBefore,
  }
}

export const withOlderPage = (history: History, { messages, nextBefore = null }: LoadedHistory): History => ({
  ...history,
  messages: merged(history.messages, messages),
  cursor: nextBefore,
})

/** What is stored for the next opening. Its first page fills the gap before a message that arrived ahead of others. */
export const copyOf = ({ messages, pageStart }: History): Message[] =>
  messages.filter(({ seq }) => seq >= (pageStart ?? 0)).slice(-COPY_SIZE)
