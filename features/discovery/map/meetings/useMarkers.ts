import { useState } from 'react'

import { listMarkers } from '@/lib/activities/onMap'
import { type ChangedActivities, renewed } from '@/lib/activities/useChangedActivities'
import { useLoad } from '@/lib/async/useLoad'
import type { MapRegion } from '@/lib/geo/geometry'

import { GOOD_FOR_MS, isOnMap } from './meetingRules'

/** The meetings of the region that was last searched. Moving the map loads nothing, and a failure changes nothing. */
export function useMarkers(since: ChangedActivities) {
  const [searched, searchIn] = useState<MapRegion | null>(null)
  const found = useLoad(() => listMarkers(searched!), [JSON.stringify(searched)], {
    hears: ['feed'],
    enabled: searched !== null,
    goodForMs: GOOD_FOR_MS,
  })
  const [shown, show] = useState(found)
  if (found.data && found.data !== shown.data) show(found)
  return { markers: renewed(shown.data ?? [], since(shown.askedAt), isOnMap), searched, searchIn }
}
