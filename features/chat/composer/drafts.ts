/** What is being written, until the sign-out: whoever leaves a chat, or turns the device, finds it again. */
import { onDeviceWipe } from '@/lib/account/deviceWipe'
import { createStore, useStorePart } from '@/lib/async/store'

/** By the key of a chat, or by the id of a message that is being changed. */
const drafts = createStore<Record<string, string | undefined>>({})

onDeviceWipe(() => drafts.set({}))

export const useDraft = (of: string): string | undefined => useStorePart(drafts, texts => texts[of])

export const hasDraft = (of: string): boolean => drafts.get()[of] !== undefined

export const keepDraft = (of: string, text?: string): void => drafts.set({ ...drafts.get(), [of]: text })
