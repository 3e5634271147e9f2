import { useLoad } from '@/lib/async/useLoad'
import { cacheGet, cacheSet } from '@/lib/storage/cache'

import { isSearchable, withRecent } from './searchRules'

export const RECENT_KEY = 'map:recent-searches'

async function readRecent(): Promise<string[]> {
  const stored = await cacheGet<unknown>(RECENT_KEY)
  return Array.isArray(stored) ? stored.filter(text => typeof text === 'string') : []
}

/** The last searches, newest first. They stay on the device. */
export function useRecentSearches() {
  const { data: recent = [], set } = useLoad(readRecent, [])

  const keep = (texts: string[]) => {
    set(texts)
    void cacheSet(RECENT_KEY, texts)
  }

  const remember = (text: string) => {
    if (isSearchable(text)) keep(withRecent(recent, text.trim()))
  }
  const forgetRecent = (text: string) => keep(recent.filter(old => old !== text))

  return { recent, remember, forgetRecent }
}
