/**
 * A chat's texts from the send button until the service has them, whichever screen is open. Each is stored before its
 * first call and keeps its id through every retry, so that it is neither lost nor doubled.
 */
import { watchSession } from '@/lib/account/deviceWipe'
import { singleFlight } from '@/lib/async/singleFlight'
import { isAppActive } from '@/lib/async/useAppActive'
import { withinTime } from '@/lib/async/waiting'
import { type ChatCalls, chatCalls } from '@/lib/chats/api'
import { type ApiError, badAnswer, isRefusal, SECOND_TRY_MS, WRITE_TIMEOUT_MS } from '@/lib/client/api'
import { notifyFailure } from '@/lib/client/problems'
import { newClientMessageId } from '@/lib/client/requests'
import { HOUR_MS } from '@/lib/durations'
import type { ChatAddress, Message } from '@/lib/records'
import { quoted } from '@/lib/text/quotes'
import { notify } from '@/ui/toast/toast'

import { temporaryMessage } from './messageRules'
import { addToCopy, chatKeyOf, outboxAdd, outboxChange, outboxDrop, type OutboxEntry, outboxList } from './storage'

/** By then its writer may not mean it any more. */
const TOO_LATE_MS = 3 * HOUR_MS

/** A conversation on the screen, or beneath another one. */
interface OpenChat {
  isInFront: () => boolean
  add: (sent: Message) => void
  load: () => Promise<void>
  onChange: () => void
}

/** Asking again would change nothing. Of another text or page this says nothing. */
export const isFinal = (error: unknown): boolean => isRefusal(error) && ![401, 429].includes((error as ApiError).status)

const isTooLate = ({ createdAt }: OutboxEntry): boolean => Date.now() - Date.parse(createdAt) >= TOO_LATE_MS

/** The others wait for their writer's press, and hold up nobody. */
const isDue = (entry: OutboxEntry): boolean => !entry.isRefused && !isTooLate(entry)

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

  const publish = () => openChats.forEach(({ onChange }) => onChange())

  /** The service has the text, however that became known. */
  function settle(clientMessageId: string): void {
    arrived.add(clientMessageId)
    if (waiting.delete(clientMessageId) && isSameSession()) void outboxDrop(chatKey, clientMessageId)
  }

  function mark(entry: OutboxEntry, how: Pick<OutboxEntry, 'isRefused' | 'isTold'>): void {
    Object.assign(entry, how)
    void outboxChange(chatKey, entry)
  }

  async function readStored(): Promise<void> {
    const stored = await outboxList(chatKey)
    waiting = new Map([...stored.map(entry => [entry.clientMessageId, entry] as const), ...waiting])
    for (const { clientMessageId } of stored) if (arrived.has(clientMessageId)) settle(clientMessageId)
    publish()
  }

  async function deliver({ text, replyToId, clientMessageId }: OutboxEntry): Promise<void> {
    const sent = await sendMessage(text, null, replyToId, clientMessageId)
    if (sent?.id) {
      openChats.forEach(({ add }) => add(sent))
      if (openChats.size === 0 && isSameSession()) void addToCopy(chatKey, sent)
    } else {
      // A Wi-Fi's sign-in page answers like this, too.
      await Promise.all([...openChats].map(({ load }) => load()))
      if (!arrived.has(clientMessageId)) throw badAnswer()
    }
    settle(clientMessageId)
    publish()
  }

  /**
   * Whoever sees the chat reads it there. Of a refusal they have heard already, and of a text that has become too late they
   * hear again: until then it was to leave by itself.
   */
  function tellOnce(): void {
    const untold = [...waiting.values()].filter(entry => !entry.isRefused && (!entry.isTold || isTooLate(entry)))
    if (untold.length === 0 || !isAppActive() || [...openChats].some(({ isInFront }) => isInFront())) return
    untold.forEach(entry => mark(entry, { isTold: true, isRefused: isTooLate(entry) }))
    const late = untold.find(isTooLate)
    if (late) notify(`Не отправлено: ${quoted(beginningOf(late.text))}`, 'Повторите в чате.')
    else notify('Сообщение пока не отправлено', quoted(beginningOf(untold[0]!.text)))
  }

  /** Tells whether it makes sense to try another text now. */
  async function attempt(entry: OutboxEntry): Promise<boolean> {
    try {
      await deliver(entry)
      return true
    } catch (error) {
      if (!isFinal(error) || !isSameSession()) return false
      mark(entry, { isRefused: true })
      notifyFailure(`Не отправилось ${quoted(beginningOf(entry.text))}`, error)
      return true
    }
  }

  /** A text goes out only once the service has those before it: so they keep their order, from two tabs as well. */
  const sendDue = singleFlight(async () => {
    isSending = true
    let next: OutboxEntry | undefined
    do {
      // What another tab or an earlier run has left comes first.
      await readStored()
      next = [...waiting.values()].find(isDue)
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

  async function press(entry: OutboxEntry): Promise<void> {
    const { clientMessageId } = entry
    waiting.set(clientMessageId, entry)
    pressed.add(clientMessageId)
    publish()
    // The texts before it may take long, one by one.
    await withinTime(flush(), WRITE_TIMEOUT_MS + SECOND_TRY_MS, undefined)
    pressed.delete(clientMessageId)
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
      await press(entry)
    },

    /** Its writer means it now, as if it were new. It keeps its place. */
    async resend(clientMessageId: string): Promise<void> {
      const entry = waiting.get(clientMessageId)
      if (!entry || !isSameSession()) return
      const renewed = { ...entry, createdAt: new Date().toISOString(), isRefused: false, isTold: false }
      void outboxChange(chatKey, renewed)
      await press(renewed)
    },
  }
}
