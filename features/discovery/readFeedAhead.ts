import { readAhead } from '@/lib/storage/readAhead'

import { FEED_KEYS } from './feed/loadFeed'
import { GATE_KEY } from './feed/useDebriefGate'
import { MODE_KEYS } from './feed/useFeedMode'

/** For the app's start: what the first tab has stored is at hand by the time it opens. */
export const readFeedAhead = (): void => readAhead([GATE_KEY, ...MODE_KEYS, ...FEED_KEYS])
