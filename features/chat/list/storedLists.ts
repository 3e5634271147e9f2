/** The lists of chats as they were last loaded. */
import { CHAT_LIST_CACHE_KEY } from '@/lib/social/chatHistory'
import { cacheGet, cacheSet } from '@/lib/storage/cache'

import type { ChatLists } from '../api'

export const NO_CHATS: ChatLists = { t1: [], a1: [], c1: [] }

export async function readStoredLists(): Promise<ChatLists | null> {
  const stored = await cacheGet<Partial<ChatLists>>(CHAT_LIST_CACHE_KEY)
  return stored && { ...NO_CHATS, ...stored }
}

export const storeLists = (lists: ChatLists): Promise<void> => cacheSet(CHAT_LIST_CACHE_KEY, lists)
