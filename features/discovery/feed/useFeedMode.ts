/*
 * Combines two things into one answer: the mode that was chosen last, held in state, and whether
 * the user has news at all, which is loaded per user id. Both are kept on the device and read back
 * together by the same load. News counts as on screen only while the tab has focus and shows it.
 */
import { useEffect, useState } from 'react'

import { keepListensInStep, newsEnabled } from '@/features/news/access'
import { setNewsOnScreen } from '@/features/news/onScreen'
import { useAuth } from '@/lib/account/session'
import { useWhileFocused } from '@/lib/async/focus'
import { useLoad } from '@/lib/async/useLoad'
import { cacheSet } from '@/lib/storage/cache'
import { takeStored } from '@/lib/storage/readAhead'

import { storeAll } from './loadFeed'

const MODE_KEY = 'feedMode'
const ACCESS_KEY = 'newsAccess'
export const MODE_KEYS = [MODE_KEY, ACCESS_KEY]

type FeedMode = 'meet' | 'news'

/** Whether the tab shows meetings or news, and whether the user has news at all. */
export function useFeedMode() {
  const userId = useAuth().user?.id
  const [mode, setMode] = useState<FeedMode>('meet')
  const access = useLoad(newsEnabled, [userId], {
    enabled: userId !== undefined,
    hears: [],
    // Restores the mode as a side effect while handing back the last known access; with no stored
    // mode, 'meet' stands.
    async stored() {
      const [hadNews, lastMode] = await Promise.all([takeStored<boolean>(ACCESS_KEY), takeStored<FeedMode>(MODE_KEY)])
      if (lastMode) setMode(lastMode)
      return hadNews
    },
    onLoaded: enabled => void storeAll({ [ACCESS_KEY]: enabled }),
  })
  const hasNews = access.data ?? false

  useEffect(() => keepListensInStep(), [])

  // A stored 'news' has no effect while the access is false or not yet known: the meetings show
  // then.
  const showsNews = hasNews && mode === 'news'
  useWhileFocused(() => {
    setNewsOnScreen(true)
    return () => setNewsOnScreen(false)
  }, showsNews)

  return {
    hasNews,
    showsNews,
    chooseMode: (chosen: FeedMode) => {
      setMode(chosen)
      void cacheSet(MODE_KEY, chosen)
    },
    /** For this visit only. */
    showMeetings: () => setMode('meet'),
  }
}
