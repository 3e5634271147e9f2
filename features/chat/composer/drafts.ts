/**
 * What is being written, until the sign-out: whoever leaves a chat, turns the device, or comes back from another app after
 * the phone has ended this one, finds it again.
 */
import { onDeviceWipe, watchSession } from '@/lib/account/deviceWipe'
import { createStore, useStorePart } from '@/lib/async/store'
import { isAppActive, watchAppState } from '@/lib/async/useAppActive'
import type { Message } from '@/lib/records'
import { storedList } from '@/lib/storage/storedList'

interface Draft {
  text?: string
  /** The message that it answers. */
  quote?: Message
}

interface StoredDraft extends Draft {
  of: string
}

const storedDrafts = storedList<StoredDraft>('drafts')

/** By the key of a chat, or by the id of a message that is being changed. */
const drafts = createStore<Record<string, Draft | undefined>>({})
/** What was written here since it was stored. The rest may have been sent from another tab. */
const unstored = new Set<string>()

onDeviceWipe(() => drafts.set({}))

function store(of: string): void {
  unstored.delete(of)
  const draft = drafts.get()[of]
  const written = draft?.text ? [{ of, ...draft }] : []
  void storedDrafts.edit(stored => [...stored.filter(other => other.of !== of), ...written])
}

async function recall(): Promise<void> {
  const isSameSession = watchSession()
  const stored = await storedDrafts.read()
  if (!isSameSession()) return
  for (const { of, ...draft } of stored) {
    const known = drafts.get()[of]
    // The user may have been quicker.
    if (!known || !('text' in known)) drafts.set({ ...drafts.get(), [of]: { ...draft, ...known } })
  }
}

// Both begin with the first chat that is opened.
void recall()
watchAppState(() => isAppActive() || unstored.forEach(store))

function change(of: string, fields: Draft): void {
  const draft = { ...drafts.get()[of], ...fields }
  drafts.set({ ...drafts.get(), [of]: draft })
  // A quote alone is no draft.
  if (draft.text) unstored.add(of)
}

export const useDraft = (of: string): string | undefined => useStorePart(drafts, all => all[of]?.text)

export const hasDraft = (of: string): boolean => drafts.get()[of]?.text !== undefined

export function keepDraft(of: string, text?: string): void {
  change(of, { text })
  // What was sent must not come back.
  if (!text) store(of)
}

export const useQuote = (chatKey: string): Message | undefined => useStorePart(drafts, all => all[chatKey]?.quote)

export const keepQuote = (chatKey: string, quote?: Message): void => change(chatKey, { quote })

/** Whoever left without a word has given the answer up. */
export function dropWordlessAnswer(chatKey: string): void {
  if (!drafts.get()[chatKey]?.text?.trim()) keepQuote(chatKey)
}
