import { useState } from 'react'

import { listMyActivities, type MySide } from '@/lib/activities/mine'
import { isOrganising } from '@/lib/activities/roster'
import { isJoined } from '@/lib/activities/rules'
import { renewedOwn, useChangedActivities } from '@/lib/activities/useChangedActivities'
import { useLoad } from '@/lib/async/useLoad'
import { MINUTE_MS } from '@/lib/durations'
import type { Activity } from '@/lib/records'

/** The service gives whole lists, of which the profile shows little. */
export const GOOD_FOR_MS = 5 * MINUTE_MS

const NONE: Record<MySide, Activity[]> = { guest: [], host: [] }

const isVisited = (activity: Activity): boolean => isJoined(activity) && !isOrganising(activity)

async function loadBothSides(): Promise<typeof NONE> {
  const [guest, host] = await Promise.all([listMyActivities('guest'), listMyActivities('host')])
  return { guest, host }
}

/** The user's meetings as a guest and as a host. Until a side is picked, somebody who only hosts is shown that one. */
export function useMyActivities(startingTab?: MySide) {
  const [picked, setPicked] = useState(startingTab)
  const loaded = useLoad(loadBothSides, ['feed'], {
    goodForMs: GOOD_FOR_MS,
    onLoaded: ({ guest, host }) => {
      if (guest.length === 0 && host.length > 0) setPicked(side => side ?? 'host')
    },
  })
  const { guest, host } = loaded.data ?? NONE
  const changed = useChangedActivities().since(loaded.askedAt)
  const lists = { guest: renewedOwn(guest, changed, isVisited), host: renewedOwn(host, changed, isOrganising) }
  const tab = picked ?? 'guest'
  return { ...lists, loaded, tab, pickTab: (side: MySide) => setPicked(side), list: lists[tab] }
}
