/** What is being written, until the sign-out: whoever leaves a chat, or turns the device, finds it again. */
import { onDeviceWipe } from '@/lib/account/deviceWipe'
import { createStore, useStorePart } from '@/lib/async/store'
import type { Message } from '@/lib/records'

/** By the key of a chat, or by the id of a message that is being changed. */
const drafts = createStore<Record<string, string | undefined>>({})
/** What the drafts answer, by the key of a chat. */
const quotes = createStore<Record<string, Message | undefined>>({})

onDeviceWipe(() => {
  drafts.set({})
  quotes.set({})
})

export const useDraft = (of: string): string | undefined => useStorePart(drafts, texts => texts[of])

export const hasDraft = (of: string): boolean => drafts.get()[of] !== undefined

export const keepDraft = (of: string, text?: string): void => drafts.set({ ...drafts.get(), [of]: text })

export const useQuote = (chatKey: string): Message | undefined => useStorePart(quotes, messages => messages[chatKey])

export const keepQuote = (chatKey: string, message?: Message): void =>
  quotes.set({ ...quotes.get(), [chatKey]: message })

/** Whoever left without a word has given the answer up. */
export function dropWordlessAnswer(chatKey: string): void {
  if (!drafts.get()[chatKey]?.trim()) keepQuote(chatKey)
}
