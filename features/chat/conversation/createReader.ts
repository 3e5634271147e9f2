/**
 * Reads a chat's history, and keeps it right while answers cross, come late or fail. It loads the newest page, the tail
 * that follows it and the older pages. `history.ts` joins the answers.
 */
import { watchSession } from '@/lib/account/deviceWipe'
import type { ChatCalls } from '@/lib/chats/api'
import type { LoadedHistory } from '@/lib/chats/history'
import { ApiError } from '@/lib/client/api'
import type { Message } from '@/lib/records'

import { isFinal } from './createOutbox'
import { copyOf, newestSeq, NO_HISTORY, withNewestPage, withOlderPage, withSent, withTail } from './history'
import { readCopy, writeCopy } from './storage'

interface Options {
  chatKey: string
  loadMessages: ChatCalls['loadMessages']
  /** Whether the user sees the newest messages. */
  isAtBottom: () => boolean
  /** Called with each newest page, and with what has come since the last one. */
  onNews: (messages: Message[]) => void
  onChange: () => void
}

const isDenial = (error: unknown): boolean => error instanceof ApiError && [403, 404, 422].includes(error.status)

export type Reader = ReturnType<typeof createReader>

export function createReader({ chatKey, loadMessages, isAtBottom, onNews, onChange }: Options) {
  const isSameSession = watchSession()
  let isOpen = false
  let state: 'loading' | 'ready' | 'failed' | 'denied' = 'loading'
  let history = NO_HISTORY
  /** What the last opening left. Any load is newer, also one that began before this was read. */
  let copy: Message[] | null = null
  /** Deleted from here. An answer from before must not bring them back. */
  const deletedIds = new Set<string>()
  /** Loads of the newest page, and of what follows it, are numbered as they begin. */
  let begun = 0
  /** The last newest page that has been taken. */
  let taken = 0
  /** How many had begun when something could not be read last. A load that begins afterwards makes up for it. */
  let failedAt: number | undefined
  /** The cursor of the older page on its way. */
  let olderAsked: string | null = null
  /** The list asks once each time that the user comes to its top, and they may stay there. */
  let isOlderWanted = false

  const messages = (): Message[] => history.messages.filter(({ id }) => !deletedIds.has(id))
  const find = (id: string): Message | undefined => history.messages.find(message => message.id === id)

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
    copy = await readCopy(chatKey)
    if (!copy || taken > 0) return
    history = withTail(history, copy)
    if (state !== 'denied') state = 'ready'
    onChange()
  }

  /** The newest page. Whoever reads further up gets all that has come since with it: it would replace what they read. */
  async function askNewest(): Promise<LoadedHistory> {
    let page = await ask()
    while (
      page.nextBefore &&
      history.pageStart !== null &&
      (page.messages[0]?.seq ?? 0) > history.anchor &&
      !isAtBottom()
    ) {
      const { messages, nextBefore } = await ask(page.nextBefore)
      page = { messages: [...messages, ...page.messages], nextBefore }
    }
    return page
  }

  /** Loads the newest page, and takes it unless one that was asked for later has come first. */
  async function load(): Promise<void> {
    const turn = ++begun
    const before = history.messages
    try {
      const page = await askNewest()
      if (failedAt !== undefined && failedAt < turn) failedAt = undefined
      if (turn > taken) {
        taken = turn
        state = 'ready'
        // Whoever is at the bottom finds the older pages anew when they go up, without what was deleted there.
        history = withNewestPage(history, page, [...before, ...(copy ?? [])], !isAtBottom())
        storeCopy()
        onNews(page.messages)
        closeGap()
        if (isOlderWanted) void loadOlder()
      }
      onChange()
    } catch (error) {
      if (turn > taken && isDenial(error)) state = 'denied'
      else if (state === 'loading') state = 'failed'
      fallBehind(error)
    }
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
      onNews(fresh)
      onChange()
    } catch (error) {
      fallBehind(error)
    }
  }

  /** Asks for what lies between the anchor and a message that came ahead of it. */
  function closeGap(): void {
    if (history.pageStart !== null && newestSeq(history.messages) > history.anchor) void loadTail()
  }

  async function loadOlder(): Promise<void> {
    const { cursor, pageStart } = history
    isOlderWanted = cursor !== null || pageStart === null
    if (!cursor || cursor === olderAsked) return
    olderAsked = cursor
    onChange()
    const page = await ask(cursor).catch(fallBehind)
    // With another cursor the messages that this page would join are gone.
    if (page && history.cursor === cursor) {
      history = withOlderPage(history, page)
      isOlderWanted = false
    }
    if (olderAsked === cursor) olderAsked = null
    onChange()
  }

  return {
    messages,
    find,
    /** Whether a message is missing where the history reaches. */
    isGone: ({ id, seq }: Message): boolean => !find(id) && (!history.cursor || seq >= (history.pageStart ?? 0)),
    progress: () => ({ state, isLoadingOlder: olderAsked !== null, isBehind: failedAt !== undefined }),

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

    /** Adds the answer to a send. */
    add(sent: Message): void {
      history = withSent(history, sent)
      // Without a network the next opening would show it neither sent nor unsent.
      storeCopy()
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
