/**
 * What is being written, until the sign-out: whoever leaves a chat, turns the device, or comes back from another app after
 * the phone has ended this one, finds it again.
 */
import { onDeviceWipe, watchSession } from '@/lib/account/deviceWipe'
import { createStore, useStorePart } from '@/lib/async/store'
import { isAppActive, watchAppState } from '@/lib/async/useAppActive'
import type { Message } from '@/lib/records'
import { storedList } from '@/lib/storage/storedList'

interface StoredDraft {
  of: string
  text: string
  quote?: Message
}

const storedDrafts = storedList<StoredDraft>('drafts')

/** By the key of a chat, or by the id of a message that is being changed. */
const drafts = createStore<Record<string, string | undefined>>({})
/** What the drafts answer, by the key of a chat. */
const quotes = createStore<Record<string, Message | undefined>>({})
/** What was written here since it was stored. The rest may have been sent from another tab. */
const unstored = new Set<string>()

onDeviceWipe(() => {
  drafts.set({})
  quotes.set({})
})

function store(of: string): void {
  unstored.delete(of)
  const text = drafts.get()[of]
  const written = text ? [{ of, text, quote: quotes.get()[of] }] : []
  void storedDrafts.edit(stored => [...stored.filter(draft => draft.of !== of), ...written])
}

async function recall(): Promise<void> {
  const isSameSession = watchSession()
  const stored = await storedDrafts.read()
  if (!isSameSession()) return
  for (const { of, text, quote } of stored) {
    // The user may have been quicker.
    if (of in drafts.get()) continue
    drafts.set({ ...drafts.get(), [of]: text })
    keepQuote(of, quote)
  }
}

// Both begin with the first chat that is opened.
void recall()
watchAppState(() => isAppActive() || unstored.forEach(store))

export const useDraft = (of: string): string | undefined => useStorePart(drafts, texts => texts[of])

export const hasDraft = (of: string): boolean => drafts.get()[of] !== undefined

export function keepDraft(of: string, text?: string): void {
  drafts.set({ ...drafts.get(), [of]: text })
  unstored.add(of)
  // What was sent must not come back.
  if (!text) store(of)
}

export const useQuote = (chatKey: string): Message | undefined => useStorePart(quotes, messages => messages[chatKey])

export const keepQuote = (chatKey: string, message?: Message): void =>
  quotes.set({ ...quotes.get(), [chatKey]: message })

/** Whoever left without a word has given the answer up. */
export function dropWordlessAnswer(chatKey: string): void {
  if (!drafts.get()[chatKey]?.trim()) keepQuote(chatKey)
}
