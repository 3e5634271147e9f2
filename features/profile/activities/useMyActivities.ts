import { useState } from 'react'

import { listMyActivities, type MySide } from '@/lib/activities/mine'
import { isOrganising } from '@/lib/activities/roster'
import { isJoined } from '@/lib/activities/rules'
import { renewed, useChangedActivities } from '@/lib/activities/useChangedActivities'
import { useLoad } from '@/lib/async/useLoad'
import { MINUTE_MS } from '@/lib/durations'
import type { Activity } from '@/lib/records'

/** The service gives the whole list, of which the profile shows little. */
export const GOOD_FOR_MS = 5 * MINUTE_MS

const isMine = (activity: Activity): boolean => isJoined(activity) || isOrganising(activity)

/** The user's meetings as a guest and as a host. Until a side is picked, somebody who only hosts is shown that one. */
export function useMyActivities(startingTab?: MySide) {
  const [picked, setPicked] = useState(startingTab)
  const loaded = useLoad(() => listMyActivities(), ['feed'], {
    goodForMs: GOOD_FOR_MS,
    onLoaded: activities => {
      if (activities.length > 0 && activities.every(isOrganising)) setPicked(side => side ?? 'host')
    },
  })
  const changedSince = useChangedActivities()
  const mine = renewed(loaded.data ?? [], changedSince(loaded.askedAt), isMine, isMine)
  const lists = { guest: mine.filter(activity => !isOrganising(activity)), host: mine.filter(isOrganising) }
  const tab = picked ?? 'guest'
  return { ...lists, loaded, tab, pickTab: (side: MySide) => setPicked(side), list: lists[tab] }
}
