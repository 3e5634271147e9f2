import { useState } from 'react'

import { useLoad } from '@/lib/async/useLoad'
import type { MapRegion } from '@/lib/geo/geometry'
import type { MapMarker } from '@/lib/records'

import { listMarkers } from '../api'

const NONE: MapMarker[] = []

/** The meetings of the region that was last searched. Moving the map loads nothing, and a failure changes nothing. */
export function useMarkers() {
  const [searched, searchIn] = useState<MapRegion | null>(null)
  const { data: markers = NONE } = useLoad(() => listMarkers(searched!), [], {
    enabled: searched !== null,
    revision: searched,
    onFocus: true,
    onResume: true,
  })
  return { markers, searched, searchIn }
}
