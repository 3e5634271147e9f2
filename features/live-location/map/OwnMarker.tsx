import { useEffect, useState } from 'react'

import { watchHeading } from '@/lib/geo/location'
import type { Coordinates } from '@/lib/records'
import { Marker } from '@/ui/map/layers'

import { HeadingArrow } from './HeadingArrow'

/** Follows the compass by itself: that needs the permission which brought the position, and turns all the time. */
export function OwnMarker({ at }: { at: Coordinates }) {
  const [heading, setHeading] = useState<number | null>(null)
  useEffect(() => watchHeading(setHeading), [])
  return (
    <Marker at={at} label="Ваше положение" zIndex={2}>
      <HeadingArrow heading={heading} />
    </Marker>
  )
}
