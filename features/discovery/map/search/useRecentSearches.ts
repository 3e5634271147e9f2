/*
 * Keeps the recent searches in state for the screen and in storage for the next start, and passes
 * each change to both without waiting for the write.
 */
import { useLoad } from '@/lib/async/useLoad'
import { storedList } from '@/lib/storage/storedList'

import { isSearchable, withRecent } from './searchRules'

export const RECENT_KEY = 'map:recent-searches'

const stored = storedList<string>(RECENT_KEY)

/** The last searches, newest first. They stay on the device. */
export function useRecentSearches() {
  const { data: recent = [], set } = useLoad(stored.read, [])

  // Storage gets the change, not its result, since `recent` is empty until the list is read.
  const edit = (change: (texts: string[]) => string[]) => {
    set(change(recent))
    void stored.edit(change)
  }

  const remember = (text: string) => {
    if (isSearchable(text)) edit(texts => withRecent(texts, text.trim()))
  }
  const forgetRecent = (text: string) => edit(texts => texts.filter(old => old !== text))

  return { recent, remember, forgetRecent }
}
