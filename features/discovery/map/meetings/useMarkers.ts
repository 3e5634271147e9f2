import { useState } from 'react'

import { listMarkers } from '@/lib/activities/onMap'
import { useLoad } from '@/lib/async/useLoad'
import type { MapRegion } from '@/lib/geo/geometry'
import type { MapMarker } from '@/lib/records'

import { GOOD_FOR_MS } from './meetingRules'

const NONE: MapMarker[] = []

/** The meetings of the region that was last searched. Moving the map loads nothing, and a failure changes nothing. */
export function useMarkers() {
  const [searched, searchIn] = useState<MapRegion | null>(null)
  const [shown, show] = useState(NONE)
  useLoad(() => listMarkers(searched!), ['activities', JSON.stringify(searched)], {
    enabled: searched !== null,
    goodForMs: GOOD_FOR_MS,
    onLoaded: show,
  })
  return { markers: shown, searched, searchIn }
}
