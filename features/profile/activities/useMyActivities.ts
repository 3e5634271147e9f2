/*
 * Loads both sides together and lays over them the meetings changed since, so that a join or a new
 * meeting shows without a full reload. The side comes from the caller, a pick or the first answer,
 * and the list returned follows it.
 */
import { useState } from 'react'

import { isMine } from '@/lib/activities/feed/weekPlan'
import { listMyActivities, type MySide } from '@/lib/activities/mine'
import { isOrganising } from '@/lib/activities/roster'
import { isJoined } from '@/lib/activities/rules'
import { renewed, useChangedActivities } from '@/lib/activities/useChangedActivities'
import { useLoad } from '@/lib/async/useLoad'
import { MINUTE_MS } from '@/lib/durations'
import type { Activity } from '@/lib/records'

/**
 * Both requests run at once, and if either fails the whole load fails: half an answer could
 * wrongly look like somebody who only hosts.
 */
async function loadSides(): Promise<Record<MySide, Activity[]>> {
  const [guest, host] = await Promise.all([listMyActivities('guest'), listMyActivities('host')])
  return { guest, host }
}

/**
 * Organisers may count as joined too, so they are taken out here.
 */
const isGuest = (activity: Activity): boolean => isJoined(activity) && !isOrganising(activity)

/** The user's meetings as a guest and as a host. Until a side is picked, somebody who only hosts is shown that one. */
export function useMyActivities(startingTab?: MySide) {
  const [picked, setPicked] = useState(startingTab)
  const loaded = useLoad(loadSides, [], {
    hears: ['feed', 'gap'],
    // Past meetings come, too: after years, megabytes.
    goodForMs: MINUTE_MS,
    // Fills only a side not yet picked, so an early tap survives the answer. With both sides empty
    // nothing is stored, and the tab falls back to the guest's.
    onLoaded: ({ guest, host }) => {
      if (guest.length === 0 && host.length > 0) setPicked(side => side ?? 'host')
    },
  })
  const changedSince = useChangedActivities()
  const changed = changedSince(loaded.askedAt)
  const lists = {
    guest: renewed(loaded.data?.guest ?? [], changed, isMine, isGuest),
    host: renewed(loaded.data?.host ?? [], changed, isOrganising, isOrganising),
  }
  const tab = picked ?? 'guest'
  return { ...lists, loaded, tab, pickTab: (side: MySide) => setPicked(side), list: lists[tab] }
}
