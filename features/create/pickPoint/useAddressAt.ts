import { useEffect, useState } from 'react'

import { type PointAddress, reverseGeocode } from '@/lib/places/places'
import type { Coordinates } from '@/lib/records'

/** A map that is being pushed along rests shorter than this. */
const REST_MS = 400

/** The address of a point, once it is found. A new point has none until its own answer comes. */
export function useAddressAt(point: Coordinates | null): PointAddress | null {
  const [found, setFound] = useState<{ point: Coordinates; address: PointAddress | null }>()

  useEffect(() => {
    if (!point) return
    let isStale = false
    const timer = setTimeout(async () => {
      const address = await reverseGeocode(point.lat, point.lng)
      if (!isStale) setFound({ point, address })
    }, REST_MS)
    return () => {
      isStale = true
      clearTimeout(timer)
    }
  }, [point])

  return found?.point === point ? found.address : null
}
