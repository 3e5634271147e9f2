import { useState } from 'react'

import { listMyActivities, type MySide } from '@/lib/activities/mine'
import { isOrganising } from '@/lib/activities/roster'
import { isJoined } from '@/lib/activities/rules'
import { follow, renewed, useChangedActivities } from '@/lib/activities/useChangedActivities'
import { useLoad } from '@/lib/async/useLoad'
import { HOUR_MS } from '@/lib/durations'
import type { Activity } from '@/lib/records'

const isMine = (activity: Activity): boolean => isJoined(activity) || isOrganising(activity)

/** The user's meetings as a guest and as a host. Until a side is picked, somebody who only hosts is shown that one. */
export function useMyActivities(startingTab?: MySide) {
  const [picked, setPicked] = useState(startingTab)
  const loaded = useLoad(() => listMyActivities(), ['feed'], {
    // The whole list, past meetings too.
    goodForMs: HOUR_MS,
    onLoaded: activities => {
      activities.forEach(follow)
      if (activities.length > 0 && activities.every(isOrganising)) setPicked(side => side ?? 'host')
    },
  })
  const changedSince = useChangedActivities()
  const mine = renewed(loaded.data ?? [], changedSince(loaded.askedAt), isMine, isMine)
  const lists = { guest: mine.filter(activity => !isOrganising(activity)), host: mine.filter(isOrganising) }
  const tab = picked ?? 'guest'
  return { ...lists, loaded, tab, pickTab: (side: MySide) => setPicked(side), list: lists[tab] }
}
