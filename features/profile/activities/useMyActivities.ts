import { useState } from 'react'

import { listMyActivities, type MySide } from '@/lib/activities/mine'
import { useLoad } from '@/lib/async/useLoad'
import type { Activity } from '@/lib/records'

const NONE: Record<MySide, Activity[]> = { guest: [], host: [] }

async function loadBothSides(): Promise<typeof NONE> {
  const [guest, host] = await Promise.all([listMyActivities('guest'), listMyActivities('host')])
  return { guest, host }
}

/** The user's meetings as a guest and as a host. Until a side is picked, somebody who only hosts is shown that one. */
export function useMyActivities(startingTab?: MySide) {
  const [picked, setPicked] = useState(startingTab)
  const loaded = useLoad(loadBothSides, ['activities', 'gap'], {
    onFocus: true,
    onLoaded: ({ guest, host }) => {
      if (guest.length === 0 && host.length > 0) setPicked(side => side ?? 'host')
    },
  })
  const lists = loaded.data ?? NONE
  const tab = picked ?? 'guest'
  return { ...lists, loaded, tab, pickTab: (side: MySide) => setPicked(side), list: lists[tab] }
}
