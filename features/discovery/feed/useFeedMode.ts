import { useEffect, useState } from 'react'

import { keepListensInStep, newsEnabled } from '@/features/news/access'
import { setNewsOnScreen } from '@/features/news/onScreen'
import { watchSession } from '@/lib/account/deviceWipe'
import { useAuth } from '@/lib/account/session'
import { useWhileFocused } from '@/lib/async/focus'
import { cacheSet } from '@/lib/storage/cache'
import { takeStored } from '@/lib/storage/readAhead'

const MODE_KEY = 'feedMode'
const ACCESS_KEY = 'newsAccess'
export const MODE_KEYS = [MODE_KEY, ACCESS_KEY]

type FeedMode = 'meet' | 'news'

/** Whether the tab shows meetings or news, and whether the user has news at all. */
export function useFeedMode() {
  const userId = useAuth().user?.id
  const [hasNews, setHasNews] = useState(false)
  const [mode, setMode] = useState<FeedMode>('meet')

  useEffect(() => {
    if (!userId) return
    let isOpen = true
    const isSameSession = watchSession()
    const learn = async () => {
      const [hadNews, lastMode] = await Promise.all([takeStored(ACCESS_KEY), takeStored(MODE_KEY)])
      if (!isOpen) return
      if (hadNews === true) setHasNews(true)
      if (lastMode === 'news') setMode('news')

      const enabled = await newsEnabled()
      if (!isOpen || !isSameSession()) return
      setHasNews(enabled)
      if (!enabled) setMode('meet')
      void cacheSet(ACCESS_KEY, enabled)
    }
    void learn()
    return () => {
      isOpen = false
    }
  }, [userId])

  useEffect(() => keepListensInStep(), [])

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
