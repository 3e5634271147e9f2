/**
 * What is being written, until the sign-out: whoever leaves a chat, turns the device, or comes back from another app after
 * the phone has ended this one, finds it again.
 */
import { onDeviceWipe, watchSession } from '@/lib/account/deviceWipe'
import { createStore, useStorePart } from '@/lib/async/store'
import { isAppActive, watchAppState } from '@/lib/async/useAppActive'
import type { Message } from '@/lib/records'
import { cacheGet, cacheSet } from '@/lib/storage/cache'

type Texts = Record<string, string | undefined>
type Quotes = Record<string, Message | undefined>

const STORED_KEY = 'drafts'

/** By the key of a chat, or by the id of a message that is being changed. */
const drafts = createStore<Texts>({})
/** What the drafts answer, by the key of a chat. */
const quotes = createStore<Quotes>({})

onDeviceWipe(() => {
  drafts.set({})
  quotes.set({})
})

const store = (): void => void cacheSet(STORED_KEY, { texts: drafts.get(), quotes: quotes.get() })

async function recall(): Promise<void> {
  const isSameSession = watchSession()
  const stored = await cacheGet<{ texts: Texts; quotes: Quotes }>(STORED_KEY)
  if (!stored || !isSameSession()) return
  drafts.set({ ...stored.texts, ...drafts.get() })
  quotes.set({ ...stored.quotes, ...quotes.get() })
  Object.keys(stored.quotes).forEach(dropWordlessAnswer)
}

// Both begin with the first chat that is opened.
void recall()
watchAppState(() => isAppActive() || store())

export const useDraft = (of: string): string | undefined => useStorePart(drafts, texts => texts[of])

export const hasDraft = (of: string): boolean => drafts.get()[of] !== undefined

export function keepDraft(of: string, text?: string): void {
  drafts.set({ ...drafts.get(), [of]: text })
  // What was sent must not come back.
  if (!text) store()
}

export const useQuote = (chatKey: string): Message | undefined => useStorePart(quotes, messages => messages[chatKey])

export const keepQuote = (chatKey: string, message?: Message): void =>
  quotes.set({ ...quotes.get(), [chatKey]: message })

/** Whoever left without a word has given the answer up. */
export function dropWordlessAnswer(chatKey: string): void {
  if (!drafts.get()[chatKey]?.trim()) keepQuote(chatKey)
}
