/**
 * One open chat: what has been read of it, what the user writes there, and how far they have read. It draws nothing;
 * `useConversation` ties it to a screen, the socket and the app's comings and goings.
 */
import { createStore } from '@/lib/async/store'
import { type ChatCalls, postReceipt } from '@/lib/chats/api'
import type { LivePayload } from '@/lib/client/liveUpdates'
import type { ChatAddress, Message } from '@/lib/records'

import { outboxOf } from '../unsentTexts'
import { createChanges } from './createChanges'
import { createReader } from './createReader'
import { createReceipts } from './createReceipts'
import { newestSeq } from './history'
import { isTemporary, keyOf } from './messageRules'
import { chatKeyOf } from './storage'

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

export type Conversation = ReturnType<typeof createConversation>

export function createConversation(options: Options, outbox = outboxOf(options.match)) {
  const { match, loadMessages, editMessage, deleteMessage, userId, onRead } = options
  const chatKey = chatKeyOf(match)
  let isSending = false
  let hasSent = false
  let leftBottomSeq: number | null = null
  let isSelecting = false

  const reader = createReader({
    chatKey,
    loadMessages,
    // What is selected may stand further up.
    isAtBottom: () => leftBottomSeq === null && !isSelecting,
    onNews(messages) {
      receipts.note(messages)
      receipts.tell(leftBottomSeq)
    },
    onChange: publish,
  })
  const receipts = createReceipts(async upTo => {
    await postReceipt(match, upTo).catch(error => {
      reader.fallBehind(error)
      throw error
    })
    onRead?.(receipts.isWatched())
  })
  const changes = createChanges(reader, {
    editMessage: editMessage && ((id, text) => whileSending(() => editMessage(id, text))),
    deleteMessage,
  })
  const view = createStore(currentView([]))

  function currentView(before: Message[]): ConversationView {
    const { state, ...progress } = reader.progress()
    const held = reader.messages()
    const messages = [...held, ...outbox.temporaryMessages(userId)]
    const isUnchanged = messages.length === before.length && messages.every((one, index) => one === before[index])
    // Behind the error, or the spinner, a text that has just left the composer would look lost.
    const showsList = (state === 'denied' ? held : messages).length > 0 && (state !== 'loading' || hasSent)
    const since = leftBottomSeq
    return {
      ...progress,
      state: showsList ? 'ready' : state,
      messages: isUnchanged ? before : messages,
      isSending,
      unseen: since === null ? null : held.filter(({ seq }) => seq > since).length,
    }
  }

  function publish(): void {
    // A message takes the place of the text that it was made of.
    for (const { clientMessageId } of reader.messages()) if (clientMessageId) outbox.settle(clientMessageId)
    view.set(currentView(view.get().messages))
  }

  async function whileSending(work: () => Promise<void>): Promise<void> {
    if (isSending) return
    isSending = true
    publish()
    await work().finally(() => {
      isSending = false
      publish()
    })
  }

  /** The service knows no temporary ids: a reply to an unsent text names what has become of it, or nothing. */
  function quotedId(quoted: Message): string | null {
    if (!isTemporary(quoted)) return quoted.id
    return reader.messages().find(message => keyOf(message) === keyOf(quoted))?.id ?? null
  }

  return {
    match,
    read: view.get,
    watch: view.watch,
    ...changes,
    load: reader.load,
    loadOlder: reader.loadOlder,
    retry: reader.retry,

    /** Answers count from now on, until the returned function is called. */
    open(): () => void {
      const stops = [
        reader.open(),
        outbox.open({ isInFront: receipts.isWatched, add: reader.add, load: reader.load, onChange: publish }),
      ]
      return () => stops.forEach(stop => stop())
    },
    hear(type: string, payload?: LivePayload): void {
      if (!type.startsWith('message.') || !concerns(match, payload ?? {})) return
      void (type === 'message.created' ? reader.loadTail() : reader.load())
    },
    /** The live connection is open: what came since the last load was told to nobody. */
    reconnect: (isBack: boolean) => (isBack ? reader.load() : reader.loadTail()),

    setWatched(isWatched: boolean): void {
      receipts.setWatched(isWatched)
      receipts.tell(leftBottomSeq)
    },
    setAtBottom(isAtBottom: boolean): void {
      if (isAtBottom === (leftBottomSeq === null)) return
      leftBottomSeq = isAtBottom ? null : newestSeq(reader.messages())
      receipts.tell(leftBottomSeq)
      publish()
    },
    setSelecting: (value: boolean): void => void (isSelecting = value),

    /** Never rejects: a text that fails stays in the outbox. */
    send(text: string, quoted?: Message): Promise<void> {
      hasSent = true
      return whileSending(() => outbox.send(text, quoted ? quotedId(quoted) : null))
    },
    resend: (failed: Message) => outbox.resend(keyOf(failed)),
  }
}
