/**
 * A chat's texts from the send button until the service has them, whichever screen is open. Each is stored before its
 * first call and keeps its id through every retry, so that it is neither lost nor doubled.
 */
import { watchSession } from '@/lib/account/deviceWipe'
import { singleFlight } from '@/lib/async/singleFlight'
import { isAppActive, untilAppActive } from '@/lib/async/useAppActive'
import { withinTime } from '@/lib/async/waiting'
import { type ChatCalls, chatCalls } from '@/lib/chats/api'
import { ApiError, badAnswer, isRefusal, LOOK_MS, WRITE_TIMEOUT_MS } from '@/lib/client/api'
import { notifyFailure } from '@/lib/client/problems'
import { newClientMessageId } from '@/lib/client/requests'
import { HOUR_MS } from '@/lib/durations'
import type { ChatAddress, Message } from '@/lib/records'
import { toMs } from '@/lib/text/format'
import { quoted } from '@/lib/text/quotes'
import { notify } from '@/ui/toast/toast'

import { temporaryMessage } from './messageRules'
import { addToCopy, chatKeyOf, outboxAdd, outboxChange, outboxDrop, type OutboxEntry, outboxList } from './storage'

/** By then its writer may have forgotten it. */
const LATE_MS = 3 * HOUR_MS

/** A conversation on the screen, or beneath another one. */
interface OpenChat {
  isInFront: () => boolean
  add: (sent: Message) => void
  load: () => Promise<void>
  onChange: () => void
}

/** Whatever is asked next would meet the same. Any other failure may lie in this text or page alone. */
const isGeneral = (error: unknown): boolean =>
  !(error instanceof ApiError) || [0, 401, 429, 502, 503, 504].includes(error.status)

/** Asking again would change nothing. */
export const isFinal = (error: unknown): boolean => isRefusal(error) && !isGeneral(error)

function beginningOf(text: string): string {
  const [beginning] = /^.{0,30}/u.exec(text)!
  return beginning === text ? text : `${beginning.trimEnd()}…`
}

export type Outbox = ReturnType<typeof createOutbox>

export function createOutbox(match: ChatAddress, { sendMessage }: Pick<ChatCalls, 'sendMessage'> = chatCalls(match)) {
  const chatKey = chatKeyOf(match)
  const isSameSession = watchSession()
  const openChats = new Set<OpenChat>()
  /** By client message id, in the order of writing. */
  let waiting = new Map<string, OutboxEntry>()
  const arrived = new Set<string>()
  /** Their writer has just pressed the button. Later tries change nothing on the screen until one succeeds. */
  const pressed = new Set<string>()
  let isSending = false
  /** The first text of a run that left long after it was written. */
  let late: OutboxEntry | undefined

  const publish = () => openChats.forEach(({ onChange }) => onChange())

  /** The service has the text, however that became known. */
  function settle(clientMessageId: string): void {
    arrived.add(clientMessageId)
    if (waiting.delete(clientMessageId) && isSameSession()) void outboxDrop(chatKey, clientMessageId)
  }

  function mark(entry: OutboxEntry, how: Partial<OutboxEntry>): void {
    Object.assign(entry, how)
    void outboxChange(chatKey, entry)
  }

  async function readStored(): Promise<void> {
    const stored = await outboxList(chatKey)
    waiting = new Map([...stored.map(entry => [entry.clientMessageId, entry] as const), ...waiting])
    for (const { clientMessageId } of stored) if (arrived.has(clientMessageId)) settle(clientMessageId)
    publish()
  }

  async function deliver(entry: OutboxEntry): Promise<void> {
    const { text, replyToId, clientMessageId } = entry
    const sent = await sendMessage(text, null, replyToId, clientMessageId)
    if (sent?.id) {
      openChats.forEach(({ add }) => add(sent))
      if (openChats.size === 0 && isSameSession()) void addToCopy(chatKey, sent)
    } else {
      // A Wi-Fi's sign-in page answers like this, too.
      await Promise.all([...openChats].map(({ load }) => load()))
      if (!arrived.has(clientMessageId)) throw badAnswer()
    }
    // An earlier try may have arrived in time, with only its answer lost. On a phone whose clock is slow all texts look old
    // to the service.
    const leftAt = Math.min(Date.now(), toMs(sent?.createdAt ?? Date.now()))
    if (leftAt - toMs(entry.createdAt) >= LATE_MS) late ??= entry
    settle(clientMessageId)
    publish()
  }

  /** That a text waits is read in the chat by whoever sees it, and of a refusal they have heard already. */
  function tellOnce(): void {
    const first = late
    late = undefined
    if (first) void untilAppActive().then(() => notify('Сообщение ушло только сейчас', quoted(beginningOf(first.text))))
    const untold = [...waiting.values()].filter(({ isRefused, isTold }) => !isRefused && !isTold)
    if (untold.length === 0 || !isAppActive() || [...openChats].some(({ isInFront }) => isInFront())) return
    untold.forEach(entry => mark(entry, { isTold: true }))
    notify('Сообщение пока не отправлено', quoted(beginningOf(untold[0]!.text)))
  }

  /** Tells whether it makes sense to try another text now. */
  async function attempt(entry: OutboxEntry): Promise<boolean> {
    try {
      await deliver(entry)
      return true
    } catch (error) {
      if (isGeneral(error) || !isSameSession()) return false
      if (isFinal(error)) {
        mark(entry, { isRefused: true })
        void untilAppActive().then(() => notifyFailure(`Не отправилось ${quoted(beginningOf(entry.text))}`, error))
      }
      return true
    }
  }

  /**
   * A text goes out only once those before it have been answered: so they keep their order, from two tabs as well.
   * One at which the service fails waits for the next run.
   */
  const sendDue = singleFlight(async () => {
    isSending = true
    const tried = new Set<string>()
    const isDue = ({ clientMessageId, isRefused }: OutboxEntry) => !isRefused && !tried.has(clientMessageId)
    let next: OutboxEntry | undefined
    do {
      // What another tab or an earlier run has left comes first.
      await readStored()
      next = [...waiting.values()].find(isDue)
      if (next) tried.add(next.clientMessageId)
    } while (next && isSameSession() && (await attempt(next)))
    if (isSameSession()) tellOnce()
    isSending = false
  })

  async function flush(): Promise<void> {
    const wasSending = isSending
    await sendDue()
    // That try may have begun on a line that was still dead.
    if (wasSending) void sendDue()
  }

  async function press(entries: OutboxEntry[]): Promise<void> {
    entries.forEach(({ clientMessageId }) => pressed.add(clientMessageId))
    publish()
    // They may take long, one by one.
    await withinTime(flush(), WRITE_TIMEOUT_MS + LOOK_MS, undefined)
    entries.forEach(({ clientMessageId }) => pressed.delete(clientMessageId))
    publish()
  }

  return {
    settle,
    flush,

    temporaryMessages: (userId?: string): Message[] =>
      [...waiting].map(([id, entry]) => temporaryMessage(entry, pressed.has(id) ? 'sending' : 'failed', userId)),

    /** Shows there what becomes of the texts, until the returned function is called. */
    open(chat: OpenChat): () => void {
      openChats.add(chat)
      void flush()
      return () => openChats.delete(chat)
    },

    async send(text: string, replyToId: string | null): Promise<void> {
      // The screen outlasts the wipe for a moment, and the next user of the device would send what is stored then.
      if (!isSameSession()) return
      const entry = { clientMessageId: newClientMessageId(), text, replyToId, createdAt: new Date().toISOString() }
      void outboxAdd(chatKey, entry)
      waiting.set(entry.clientMessageId, entry)
      await press([entry])
    },

    /** Its writer means it now, as if it were new, with all that waits. What was refused needs a press of its own. */
    async resend(clientMessageId: string): Promise<void> {
      if (!isSameSession()) return
      const meant = [...waiting.values()].filter(entry => !entry.isRefused || entry.clientMessageId === clientMessageId)
      const createdAt = new Date().toISOString()
      meant.forEach(entry => mark(entry, { createdAt, isRefused: false, isTold: false }))
      await press(meant)
    },
  }
}
