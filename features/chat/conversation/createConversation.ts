/**
 * One open chat: its history, its outbox and its receipts, kept right while answers come late, twice or never.
 * It draws nothing; `useConversation` ties it to a screen, the socket and the app's comings and goings.
 */
import { watchSession } from '@/lib/account/deviceWipe'
import { createStore } from '@/lib/async/store'
import { type ChatCalls, postReceipt } from '@/lib/chats/api'
import type { LoadedHistory } from '@/lib/chats/history'
import { ApiError, badAnswer, SECOND_TRY_MS } from '@/lib/client/api'
import type { LivePayload } from '@/lib/client/liveUpdates'
import { unlessSilent } from '@/lib/client/whatBecameOf'
import type { ChatAddress, Message } from '@/lib/records'

import { createOutbox, isFinal } from './createOutbox'
import { createReceipts } from './createReceipts'
import {
  copyOf,
  newestSeq,
  NO_HISTORY,
  withNewestPage,
  withOlderPage,
  withReread,
  type Span,
  withoutDeleted,
  withSent,
  withTail,
} from './history'
import { isTemporary, keyOf } from './messageRules'
import { chatKeyOf, type OutboxEntry, readCopy, writeCopy } from './storage'

interface ConversationView {
  state: 'loading' | 'ready' | 'failed' | 'denied'
  /** Oldest first, the temporary ones last. */
  messages: Message[]
  isLoadingOlder: boolean
  /** A text or an edit is on its way; the next one has to wait. */
  isSending: boolean
  /** How many messages have come since the list left its bottom; null while it is there. */
  unseen: number | null
  /** Something could not be read since the last load that went through. */
  isBehind: boolean
}

interface Options extends ChatCalls {
  userId?: string
  /** The service has taken a receipt; the user may have gone on by then. */
  onRead?: (isWatched: boolean) => void
}

const CHAT_IDS = ['threadId', 'activityId', 'communityId'] as const

const concerns = (match: ChatAddress, payload: LivePayload): boolean =>
  CHAT_IDS.every(key => !payload[key]) || CHAT_IDS.some(key => match[key] && match[key] === payload[key])

const isDenial = (error: unknown): boolean => error instanceof ApiError && [403, 404, 422].includes(error.status)

export type Conversation = ReturnType<typeof createConversation>

export function createConversation(options: Options) {
  const { match, loadMessages, sendMessage, editMessage, deleteMessage, userId, onRead } = options
  const chatKey = chatKeyOf(match)
  const isSameSession = watchSession()
  const outbox = createOutbox({ chatKey, userId, deliver, onChange: publish })
  const receipts = createReceipts(upTo =>
    postReceipt(match, upTo).then(
      () => onRead?.(isWatched),
      error => {
        fallBehind(error)
        throw error
      },
    ),
  )

  let history = NO_HISTORY
  /** Deleted from here. An answer from before must not bring them back. */
  const deletedIds = new Set<string>()
  let isOpen = false
  /** The conversation is in front of the user. */
  let isWatched = false
  /** Messages that have changed, or may have. The newest page doesn't tell of the older ones among them. */
  const doubts: Span[] = []
  /** `readsBegun` when something could not be read last. A load that begins afterwards and goes through makes up for it. */
  let failedAt: number | undefined
  let isLoading = true
  let isLoadingOlder = false
  /** The list asks once each time that the user comes to its top, and they may stay there. */
  let isOlderWanted = false
  let isSending = false
  let hasCopy = false
  let failure: 'failed' | 'denied' | undefined
  let leftBottomSeq: number | null = null

  /** Full loads and tails are numbered as they begin. */
  let readsBegun = 0
  let loadApplied = 0
  /** For each new message, the last read that had begun when it came: that one's answer may not know of it yet. */
  const cameDuring = new Map<string, number>()

  // ───────────── What the screen sees ─────────────

  const view = createStore(currentView([]))

  function currentView(before: Message[]): ConversationView {
    const held = history.messages.filter(({ id }) => !deletedIds.has(id))
    const messages = [...held, ...outbox.temporaryMessages()]
    const isUnchanged = messages.length === before.length && messages.every((one, index) => one === before[index])
    // Behind the error a text that has just left the composer would look lost.
    const hasNothingToShow = failure === 'denied' ? held.length === 0 : messages.length === 0 && !hasCopy
    const problem = hasNothingToShow ? failure : undefined
    const since = leftBottomSeq
    return {
      state: isLoading ? 'loading' : (problem ?? 'ready'),
      messages: isUnchanged ? before : messages,
      isLoadingOlder,
      isSending,
      unseen: since === null ? null : held.filter(({ seq }) => seq > since).length,
      isBehind: failedAt !== undefined,
    }
  }

  function publish(): void {
    view.set(currentView(view.get().messages))
  }

  // ───────────── Reading ─────────────

  /** Every message of the service passes here: it takes the place of the text that it was made of. */
  function settle(messages: Message[]): void {
    for (const { clientMessageId } of messages) if (clientMessageId) outbox.settle(clientMessageId)
  }

  function receive(messages: Message[]): void {
    settle(messages)
    for (const { id, seq } of messages) if (seq > history.anchor) cameDuring.set(id, readsBegun)
  }

  const cameSince =
    (read: number) =>
    ({ id }: Message): boolean =>
      (cameDuring.get(id) ?? 0) >= read

  function storeCopy(): void {
    const copy = copyOf(history).filter(({ id }) => !deletedIds.has(id))
    if (isSameSession()) void writeCopy(chatKey, copy)
  }

  async function showCopy(): Promise<void> {
    const copy = await readCopy(chatKey)
    if (!copy || loadApplied > 0) return
    settle(copy)
    history = withTail(history, copy)
    hasCopy = true
    isLoading = false
    publish()
  }

  /** After a failure nothing else may happen in this chat for hours. */
  function fallBehind(error: unknown): void {
    if (isFinal(error)) return
    failedAt = readsBegun
    publish()
  }

  /** Loads the newest page, and what else is in doubt. */
  async function load(): Promise<void> {
    if (!isOpen) return
    const turn = ++readsBegun
    const asked = doubts.splice(0)
    try {
      const page = await loadMessages()
      if (isOpen && turn > loadApplied) takeNewest(page, turn)
    } catch (error) {
      if (turn > loadApplied) failure = isDenial(error) ? 'denied' : 'failed'
      doubts.push(...asked)
      return fallBehind(error)
    } finally {
      isLoading = false
      publish()
    }
    await Promise.all(asked.map(reread))
    if (failedAt === undefined || failedAt >= turn) return
    failedAt = undefined
    publish()
  }

  function takeNewest(page: LoadedHistory, turn: number): void {
    receive(page.messages)
    history = withNewestPage(history, page, cameSince(turn))
    loadApplied = turn
    failure = undefined
    storeCopy()
    receipts.note(page.messages)
    receipts.tell()
    closeGap()
    if (isOlderWanted) void loadOlder()
  }

  /** Loads those messages of a span that are older than the newest page. */
  async function reread({ from, to }: Span): Promise<void> {
    const start = Math.max(from, history.messages[0]?.seq ?? 0)
    if (!isOpen || start > to || start >= (history.pageStart ?? 0)) return
    const appliedBefore = loadApplied
    try {
      const { messages } = await loadMessages(undefined, start - 1)
      // The answer may be older than what has changed since, and its place in the history may be gone.
      if (loadApplied > appliedBefore) return await reread({ from: start, to })
      settle(messages)
      history = withReread(history, start, messages)
      publish()
      if (messages.length > 0) await reread({ from: newestSeq(messages) + 1, to })
    } catch (error) {
      doubt(start, to)
      fallBehind(error)
    }
  }

  function doubt(from: number, to = from): void {
    if (!doubts.some(span => span.from <= from && span.to >= to)) doubts.push({ from, to })
  }

  /** Asks what has become of messages that the user has changed, or may have. */
  function recheck(...ids: string[]): Promise<void> {
    for (const { id, seq } of history.messages) if (ids.includes(id)) doubt(seq)
    return unlessSilent(load(), SECOND_TRY_MS).catch(() => {})
  }

  /** For a return of the app, the network or the live connection: anything may have happened unheard. */
  function catchUp(): Promise<unknown> {
    doubt(0, history.anchor)
    return Promise.all([load(), flush()])
  }

  async function loadTail(): Promise<unknown> {
    if (history.anchor === 0) return load()
    const turn = ++readsBegun
    const { anchor } = history
    const tail = await loadMessages(undefined, anchor).catch(fallBehind)
    // A load that began later knows better: what it lacks of this tail was deleted.
    if (!tail || !isOpen || loadApplied > turn) return
    if (tail.hasMore) {
      console.warn('[чат] хвост длиннее страницы — разрыв закрываем полной загрузкой')
      return load()
    }
    const fresh = tail.messages.filter(({ seq }) => seq > history.anchor)
    receive(fresh)
    history = withTail(withoutDeleted(history, anchor, tail.messages, cameSince(turn)), fresh)
    if (fresh.length > 0) {
      storeCopy()
      receipts.note(fresh)
      if (leftBottomSeq === null) receipts.tell()
    }
    publish()
  }

  /** Asks for what lies between the anchor and a message that came ahead of it. */
  function closeGap(): void {
    if (isOpen && history.anchor > 0 && newestSeq(history.messages) > history.anchor) void loadTail()
  }

  async function loadOlder(): Promise<void> {
    const { cursor, pageStart } = history
    if (isLoadingOlder) return
    isOlderWanted = cursor !== null || pageStart === null
    if (!cursor) return
    isLoadingOlder = true
    publish()
    const page = await loadMessages(cursor).catch(fallBehind)
    // With another cursor the messages that this page would join are gone.
    if (page && history.cursor === cursor) {
      settle(page.messages)
      history = withOlderPage(history, page)
      isOlderWanted = false
    }
    isLoadingOlder = false
    publish()
  }

  // ───────────── Writing ─────────────

  async function deliver({ text, replyToId, clientMessageId }: OutboxEntry): Promise<void> {
    const sent = await sendMessage(text, null, replyToId, clientMessageId)
    if (!sent?.id) {
      // A Wi-Fi's sign-in page answers like this, too.
      await load()
      if (history.messages.some(message => message.clientMessageId === clientMessageId)) return
      throw badAnswer()
    }
    receive([sent])
    history = withSent(history, sent)
    // No tail will bring it, and without a network the next opening would show it neither sent nor unsent.
    if (sent.seq === history.anchor) storeCopy()
    if (sent.seq > history.anchor && isOpen) void loadTail()
  }

  async function flush(): Promise<void> {
    if (await outbox.flush()) await load()
  }

  async function whileSending(work: () => Promise<void>): Promise<void> {
    if (isSending) return
    isSending = true
    await work().finally(() => {
      isSending = false
      publish()
    })
  }

  /** The service knows no temporary ids: a reply to an unsent text names what has become of it, or nothing. */
  function quotedId(quoted: Message): string | null {
    if (!isTemporary(quoted)) return quoted.id
    return history.messages.find(message => keyOf(message) === keyOf(quoted))?.id ?? null
  }

  const find = (id: string): Message | undefined => history.messages.find(message => message.id === id)

  function change(id: string, fields: Partial<Message>): void {
    const messages = history.messages.map(message => (message.id === id ? { ...message, ...fields } : message))
    history = { ...history, messages }
    publish()
  }

  function setDeleted(id: string, isDeleted: boolean): void {
    if (isDeleted) deletedIds.add(id)
    else deletedIds.delete(id)
    publish()
  }

  return {
    match,
    read: view.get,
    watch: view.watch,

    /** Answers count from now on, until the returned function is called. */
    open(): () => void {
      isOpen = true
      void Promise.all([showCopy(), flush(), load()])
      return () => void (isOpen = false)
    },
    hear(type: string, payload?: LivePayload): void {
      if (!type.startsWith('message.') || !concerns(match, payload ?? {})) return
      if (type === 'message.created') return void loadTail()
      if (payload?.seq) doubt(payload.seq)
      void load()
    },
    resume: catchUp,
    /** The live connection is open: what came since the last load was told to nobody. */
    reconnect: (isBack: boolean) => (isBack ? catchUp() : loadTail()),
    retry(): Promise<void> {
      isLoading = true
      publish()
      return load()
    },
    load,
    loadOlder,
    flush,

    setWatched(watched: boolean): void {
      isWatched = watched
      receipts.setWatched(watched)
      if (leftBottomSeq === null) receipts.tell()
    },
    setAtBottom(isAtBottom: boolean): void {
      if (isAtBottom === (leftBottomSeq === null)) return
      leftBottomSeq = isAtBottom ? null : newestSeq(history.messages)
      if (isAtBottom) receipts.tell()
      publish()
    },

    /** Never rejects: a text that fails stays in the outbox. */
    send: (text: string, quoted?: Message) => whileSending(() => outbox.send(text, quoted ? quotedId(quoted) : null)),
    /** Shows what the service answers to a reaction or a vote, or what has become of it. Rejects as `ask` does. */
    async showAnswer(id: string, ask: () => Promise<Partial<Message>>): Promise<void> {
      const appliedBefore = loadApplied
      try {
        change(id, await ask())
      } catch (error) {
        await recheck(id)
        throw error
      }
      // A load that has overtaken the answer may have known of later reactions and votes.
      if (loadApplied > appliedBefore) await recheck(id)
    },
    /** Shows at once; rejects once it is undone. */
    async edit({ id }: Message, text: string): Promise<void> {
      const former = find(id)
      const saving = whileSending(async () => {
        change(id, { text, editedAt: new Date().toISOString() })
        await editMessage?.(id, text)
      })
      const shown = find(id)
      try {
        await saving
        void recheck(id)
      } catch (error) {
        await recheck(id)
        // Without an answer, what stands there is still what was only tried.
        if (former && find(id) === shown) change(id, former)
        if (find(id)?.text !== text) throw error
      }
    },
    /** Shows at once; rejects once it is undone. */
    async remove(id: string): Promise<void> {
      setDeleted(id, true)
      try {
        await deleteMessage?.(id)
      } catch (error) {
        await recheck(id)
        if (find(id)) {
          setDeleted(id, false)
          throw error
        }
      }
      storeCopy()
    },
    /** One after another; those that fail stay. */
    async removeAll(ids: string[]): Promise<void> {
      for (const id of ids) {
        await deleteMessage?.(id).then(
          () => setDeleted(id, true),
          () => {},
        )
      }
      storeCopy()
      void recheck(...ids)
    },
  }
}
