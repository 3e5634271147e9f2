import { useState } from 'react'

import { listMarkers } from '@/lib/activities/onMap'
import { createLatestOnly } from '@/lib/client/requests'
import type { MapRegion } from '@/lib/geo/geometry'
import type { MapMarker } from '@/lib/records'

/** The meetings of the region that was last searched. Moving the map loads nothing, and a failure changes nothing. */
export function useMarkers() {
  const [markers, setMarkers] = useState<MapMarker[]>([])
  const [searched, setSearched] = useState<MapRegion | null>(null)
  const [begin] = useState(createLatestOnly)

  const searchIn = async (region: MapRegion) => {
    setSearched(region)
    const isLatest = begin()
    const found = await listMarkers(region).catch(() => null)
    if (found && isLatest()) setMarkers(found)
  }

  return { markers, searched, searchIn }
}
