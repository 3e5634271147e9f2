/** The outboxes of all chats, and the moments at which what waits there is tried again, whatever screen is open. */
import { onDeviceWipe } from '@/lib/account/deviceWipe'
import { isAppActive } from '@/lib/async/useAppActive'
import { subscribeWs } from '@/lib/client/liveUpdates'
import { watchResume } from '@/lib/client/network'
import { MINUTE_MS, SECOND_MS } from '@/lib/durations'
import type { ChatAddress } from '@/lib/records'

import { type ChatId, chatIdOf } from './conversation/chatId'
import { createOutbox, type Outbox } from './conversation/createOutbox'
import { chatKeyOf, listUnsent, type OutboxEntry } from './conversation/storage'

/** Until then a text is on its way. */
export const STUCK_MS = 30 * SECOND_MS

const outboxes = new Map<string, Outbox>()

onDeviceWipe(() => outboxes.clear())

export function outboxOf(match: ChatAddress): Outbox {
  const chatKey = chatKeyOf(match)
  const outbox = outboxes.get(chatKey) ?? createOutbox(match)
  outboxes.set(chatKey, outbox)
  return outbox
}

async function sendUnsent(): Promise<void> {
  for (const { match } of await listUnsent()) void outboxOf(match).flush()
}

export const hasUnsent = async (): Promise<boolean> => (await listUnsent()).length > 0

export interface StuckText extends Pick<OutboxEntry, 'text' | 'createdAt'> {
  chat: ChatId
}

/** The last one of each chat. */
export async function listStuck(): Promise<StuckText[]> {
  const unsent = await listUnsent()
  return unsent.flatMap(({ match, entries }) => {
    const last = entries.filter(({ createdAt }) => Date.now() - Date.parse(createdAt) >= STUCK_MS).at(-1)
    return last ? { chat: chatIdOf(match), text: last.text, createdAt: last.createdAt } : []
  })
}

/** Sends at once, and again until the returned function is called. */
export function keepSending(): () => void {
  void sendUnsent()
  // A weak line comes back without a word.
  const timer = setInterval(() => isAppActive() && void sendUnsent(), MINUTE_MS)
  const stops = [
    watchResume(sendUnsent),
    subscribeWs(() => {}, { onOpen: isBack => isBack && sendUnsent() }),
    () => clearInterval(timer),
  ]
  return () => stops.forEach(stop => stop())
}
