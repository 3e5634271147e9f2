/** The outboxes of all chats, and the moments at which what waits there is tried again, whatever screen is open. */
import { onDeviceWipe } from '@/lib/account/deviceWipe'
import { isAppActive } from '@/lib/async/useAppActive'
import { subscribeWs } from '@/lib/client/liveUpdates'
import { watchResume } from '@/lib/client/network'
import { MINUTE_MS } from '@/lib/durations'
import type { ChatAddress } from '@/lib/records'

import { createOutbox, type Outbox } from './conversation/createOutbox'
import { chatKeyOf, listUnsent } from './conversation/storage'

const outboxes = new Map<string, Outbox>()

onDeviceWipe(() => outboxes.clear())

export function outboxOf(match: ChatAddress): Outbox {
  const chatKey = chatKeyOf(match)
  const outbox = outboxes.get(chatKey) ?? createOutbox(match)
  outboxes.set(chatKey, outbox)
  return outbox
}

async function sendUnsent(): Promise<void> {
  for (const match of await listUnsent()) void outboxOf(match).flush()
}

export const hasUnsent = async (): Promise<boolean> => (await listUnsent()).length > 0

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
