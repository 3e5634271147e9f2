/**
 * A chat's texts from the send button until the service has them. Each is stored before its first call and keeps its
 * id through every retry, so that it is neither lost nor doubled. It goes on working when the screen has closed.
 */
import { watchSession } from '@/lib/account/deviceWipe'
import { type ApiError, isRefusal } from '@/lib/client/api'
import { notifyFailure } from '@/lib/client/problems'
import { newClientMessageId } from '@/lib/client/requests'
import type { Message } from '@/lib/records'

import { temporaryMessage } from './messageRules'
import { outboxAdd, outboxDrop, type OutboxEntry, outboxList, outboxRefuse } from './storage'

interface Options {
  chatKey: string
  userId?: string
  /** Resolves once the service has the text. */
  deliver: (entry: OutboxEntry) => Promise<void>
  onChange: () => void
}

/** Asking again would change nothing. Of another text or page this says nothing. */
export const isFinal = (error: unknown): boolean => isRefusal(error) && ![401, 429].includes((error as ApiError).status)

export function createOutbox({ chatKey, userId, deliver, onChange }: Options) {
  const isSameSession = watchSession()
  /** By client message id, in the order of writing. */
  let waiting = new Map<string, OutboxEntry>()
  const underWay = new Set<string>()
  const arrived = new Set<string>()
  let isFlushing = false

  /** The service has the text, however that became known. */
  function settle(clientMessageId: string): void {
    arrived.add(clientMessageId)
    if (waiting.delete(clientMessageId) && isSameSession()) void outboxDrop(chatKey, clientMessageId)
  }

  /** Tells whether it makes sense to try another text now. */
  async function attempt(entry: OutboxEntry, stored?: Promise<unknown>): Promise<boolean> {
    underWay.add(entry.clientMessageId)
    onChange()
    try {
      await stored
      if (!isSameSession()) return false
      await deliver(entry)
      settle(entry.clientMessageId)
      return true
    } catch (error) {
      if (!isFinal(error) || !isSameSession()) return false
      entry.isRefused = true
      void outboxRefuse(chatKey, entry.clientMessageId)
      notifyFailure('Не отправилось', error)
      return true
    } finally {
      underWay.delete(entry.clientMessageId)
      onChange()
    }
  }

  async function readStored(): Promise<void> {
    const stored = await outboxList(chatKey)
    waiting = new Map([...stored.map(entry => [entry.clientMessageId, entry] as const), ...waiting])
    for (const { clientMessageId } of stored) if (arrived.has(clientMessageId)) settle(clientMessageId)
    onChange()
  }

  async function sendWaiting(): Promise<boolean> {
    await readStored()
    const due = [...waiting].filter(([, { isRefused }]) => !isRefused)
    if (due.length === 0) return false
    for (const [id, entry] of due) {
      if (!waiting.has(id) || underWay.has(id)) continue
      if (!(await attempt(entry))) return false
    }
    return true
  }

  return {
    settle,

    temporaryMessages: (): Message[] =>
      [...waiting].map(([id, entry]) => temporaryMessage(entry, underWay.has(id) ? 'sending' : 'failed', userId)),

    async send(text: string, replyToId: string | null): Promise<void> {
      // The screen outlasts the wipe for a moment, and the next user of the device would send what is stored then.
      if (!isSameSession()) return
      const entry = { clientMessageId: newClientMessageId(), text, replyToId, createdAt: new Date().toISOString() }
      waiting.set(entry.clientMessageId, entry)
      await attempt(entry, outboxAdd(chatKey, entry))
    },

    /** Weeks later, its writer may not mean it any more: only their press sends it again. */
    async sendRefused(clientMessageId: string): Promise<void> {
      const entry = waiting.get(clientMessageId)
      if (entry?.isRefused && !underWay.has(clientMessageId)) await attempt(entry)
    },

    /** Sends what waits for the line, oldest first. True when there was something and it came to the end. */
    async flush(): Promise<boolean> {
      if (isFlushing) return false
      isFlushing = true
      return sendWaiting().finally(() => (isFlushing = false))
    },
  }
}
