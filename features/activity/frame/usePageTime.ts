import { useReducer } from 'react'

import { hasMovedOn } from '@/lib/activities/phases'
import type { ReadyActivity } from '@/lib/activities/useActivity'
import { useEachMinute } from '@/lib/async/useNow'
import { useTimeOfDrawing } from '@/lib/async/useTimeOfDrawing'
import { isTyping } from '@/lib/device/window/focus'

/** The moment that the page speaks of. */
export function usePageTime({ data: activity, reload }: ReadyActivity): number {
  const [, redraw] = useReducer((times: number) => times + 1, 0)
  useEachMinute(() => {
    // The next view of the page would take the field away.
    if (isTyping()) return
    // The old record would have a guest «going» to a meeting that is over. The new one draws the page itself.
    if (hasMovedOn(activity, Date.now())) return reload()
    redraw()
  })
  return useTimeOfDrawing()
}
