/** Whether the user looks at the news: only then does an idle mini player offer the playlist. */
import { createStore, useStore } from '@/lib/async/store'

const onScreen = createStore(false)

export const setNewsOnScreen = onScreen.set

export const useNewsOnScreen = (): boolean => useStore(onScreen)
