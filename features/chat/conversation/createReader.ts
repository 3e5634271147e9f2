/**
 * Reads a chat's history, and keeps it right while answers cross, come late or fail. It loads the newest page, the tail
 * that follows it and the older pages, and reads again what may have changed there. `history.ts` joins the answers.
 */
import { watchSession } from '@/lib/account/deviceWipe'
import type { ChatCalls } from '@/lib/chats/api'
import type { LoadedHistory } from '@/lib/chats/history'
import { ApiError } from '@/lib/client/api'
import { ifAnswered } from '@/lib/client/whatBecameOf'
import type { Message } from '@/lib/records'

import { isFinal } from './createOutbox'
import {
  copyOf,
  newestSeq,
  NO_HISTORY,
  type Span,
  withNewestPage,
  withOlderPage,
  withReread,
  withSent,
  withTail,
} from './history'
import { readCopy, writeCopy } from './storage'

interface Options {
  chatKey: string
  loadMessages: ChatCalls['loadMessages']
  /** Whether the user sees the newest messages. */
  isAtBottom: () => boolean
  /** Called with each newest page, and with what has come since the last one. */
  onNews: (messages: Message[], isPage: boolean) => void
  onChange: () => void
}

const isDenial = (error: unknown): boolean => error instanceof ApiError && [403, 404, 422].includes(error.status)

export type Reader = ReturnType<typeof createReader>

export function createReader({ chatKey, loadMessages, isAtBottom, onNews, onChange }: Options) {
  const isSameSession = watchSession()
  let isOpen = false
  let state: 'loading' | 'ready' | 'failed' | 'denied' = 'loading'
  let history = NO_HISTORY
  /** Deleted from here. An answer from before must not bring them back. */
  const deletedIds = new Set<string>()
  /** Messages that have changed, or may have. The newest page doesn't tell of the older ones among them. */
  const doubts: Span[] = []
  /** Loads of the newest page, and of what follows it, are numbered as they begin. */
  let begun = 0
  /** The last newest page that has been taken. */
  let taken = 0
  /** How many had begun when something could not be read last. A load that begins afterwards makes up for it. */
  let failedAt: number | undefined
  let isLoadingOlder = false
  /** The list asks once each time that the user comes to its top, and they may stay there. */
  let isOlderWanted = false

  const messages = (): Message[] => history.messages.filter(({ id }) => !deletedIds.has(id))

  /** Nothing is asked for a chat that has been left, and no answer counts there. */
  async function ask(...page: Parameters<typeof loadMessages>): Promise<LoadedHistory> {
    const answer = isOpen && (await loadMessages(...page))
    if (!answer || !isOpen) throw new Error('The chat has been left')
    return answer
  }

  /** Has the screen load again, for in a quiet chat nothing else might for hours. What is refused for good is let go. */
  function fallBehind(error: unknown): void {
    if (!isFinal(error)) failedAt = begun
    onChange()
  }

  function storeCopy(): void {
    if (isSameSession()) void writeCopy(chatKey, copyOf({ ...history, messages: messages() }))
  }

  async function showCopy(): Promise<void> {
    const copy = await readCopy(chatKey)
    if (!copy || taken > 0) return
    history = withTail(history, copy)
    if (state !== 'denied') state = 'ready'
    onChange()
  }

  /** Takes the newest page, unless one that was asked for later has come first. */
  async function loadPage(turn: number, isAllInDoubt: boolean): Promise<void> {
    const before = history.messages
    const page = await ask().catch(error => {
      if (turn > taken && isDenial(error)) state = 'denied'
      else if (state === 'loading') state = 'failed'
      throw error
    })
    if (turn < taken) return
    taken = turn
    state = 'ready'
    // Whoever is at the bottom finds the older pages anew when they go up.
    history = withNewestPage(history, page, before, !(isAllInDoubt && isAtBottom()))
    storeCopy()
    onNews(page.messages, true)
    onChange()
    closeGap()
    if (isOlderWanted) void loadOlder()
  }

  /** Loads the newest page, and what else is in doubt. */
  async function load(): Promise<void> {
    const turn = ++begun
    const asked = doubts.splice(0)
    const isAllInDoubt = asked.some(({ from }) => from === 0)
    try {
      await loadPage(turn, isAllInDoubt)
    } catch (error) {
      doubts.push(...asked)
      return fallBehind(error)
    }
    await Promise.all(asked.map(reread))
    if (failedAt === undefined || failedAt >= turn) return
    failedAt = undefined
    onChange()
  }

  /** Loads those messages of a span that are older than the newest page. */
  async function reread({ from, to }: Span): Promise<void> {
    const start = Math.max(from, history.messages[0]?.seq ?? 0)
    if (start > to || start >= (history.pageStart ?? 0)) return
    const takenBefore = taken
    try {
      const page = await ask(undefined, start - 1)
      // The answer may be older than what has changed since, and its place in the history may be gone.
      if (taken > takenBefore) return await reread({ from: start, to })
      history = withReread(history, start, page.messages)
      onChange()
      if (page.messages.length > 0) await reread({ from: newestSeq(page.messages) + 1, to })
    } catch (error) {
      doubt(start, to)
      fallBehind(error)
    }
  }

  function doubt(from: number, to = from): void {
    if (!doubts.some(span => span.from <= from && span.to >= to)) doubts.push({ from, to })
  }

  /** Loads what follows the newest message. */
  async function loadTail(): Promise<void> {
    if (history.anchor === 0) return load()
    const turn = ++begun
    try {
      const tail = await ask(undefined, history.anchor)
      // A page that was asked for later knows better: what it lacks of this tail was deleted.
      if (taken > turn) return
      if (tail.hasMore) {
        console.warn('[чат] хвост длиннее страницы — разрыв закрываем полной загрузкой')
        return load()
      }
      const fresh = tail.messages.filter(({ seq }) => seq > history.anchor)
      if (fresh.length === 0) return
      history = withTail(history, fresh)
      storeCopy()
      onNews(fresh, false)
      onChange()
    } catch (error) {
      fallBehind(error)
    }
  }

  /** Asks for what lies between the anchor and a message that came ahead of it. */
  function closeGap(): void {
    if (history.anchor > 0 && newestSeq(history.messages) > history.anchor) void loadTail()
  }

  async function loadOlder(): Promise<void> {
    const { cursor, pageStart } = history
    if (isLoadingOlder) return
    isOlderWanted = cursor !== null || pageStart === null
    if (!cursor) return
    isLoadingOlder = true
    onChange()
    const page = await ask(cursor).catch(fallBehind)
    // With another cursor the messages that this page would join are gone.
    if (page && history.cursor === cursor) {
      history = withOlderPage(history, page)
      isOlderWanted = false
    }
    isLoadingOlder = false
    onChange()
  }

  return {
    messages,
    find: (id: string): Message | undefined => history.messages.find(message => message.id === id),
    progress: () => ({ state, isLoadingOlder, isBehind: failedAt !== undefined }),

    /** Answers count from now on, until the returned function is called. */
    open(): () => void {
      isOpen = true
      void showCopy()
      void load()
      return () => void (isOpen = false)
    },
    retry(): Promise<void> {
      state = 'loading'
      onChange()
      return load()
    },
    load,
    loadTail,
    loadOlder,
    fallBehind,
    doubt,
    /** For a return of the app, the network or the live connection: anything may have happened unheard. */
    catchUp(): Promise<void> {
      doubt(0, history.anchor)
      return load()
    },
    /** Asks what has become of messages that the user has changed, or may have. */
    recheck(...ids: string[]): Promise<void> {
      for (const { id, seq } of history.messages) if (ids.includes(id)) doubt(seq)
      return ifAnswered(load())
    },

    /** Adds the answer to a send. */
    add(sent: Message): void {
      history = withSent(history, sent)
      // No tail will bring it, and without a network the next opening would show it neither sent nor unsent.
      if (sent.seq === history.anchor) storeCopy()
      closeGap()
    },
    change(id: string, fields: Partial<Message>): void {
      const changed = history.messages.map(message => (message.id === id ? { ...message, ...fields } : message))
      history = { ...history, messages: changed }
      onChange()
    },
    setDeleted(id: string, isDeleted: boolean): void {
      if (isDeleted) deletedIds.add(id)
      else deletedIds.delete(id)
      storeCopy()
      onChange()
    },
  }
}
