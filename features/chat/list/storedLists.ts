/** The lists of chats as they were last loaded. */
import { CHAT_LIST_CACHE_KEY } from '@/lib/chats/history'
import type { ChatLists } from '@/lib/chats/lists'
import { cacheGet, cacheSet } from '@/lib/storage/cache'

export const NO_CHATS: ChatLists = { t1: [], a1: [], c1: [] }

export async function readStoredLists(): Promise<ChatLists | null> {
  const stored = await cacheGet<Partial<ChatLists>>(CHAT_LIST_CACHE_KEY)
  // Lists absent from the stored value come out empty, taken from NO_CHATS, because the stored
  // ones are spread last and win. When nothing is stored, null passes through.
  return stored && { ...NO_CHATS, ...stored }
}

export const storeLists = (lists: ChatLists): Promise<void> => cacheSet(CHAT_LIST_CACHE_KEY, lists)
