import { useEffect, useState } from 'react'

import { askAfterPause } from '@/lib/async/waiting'
import { type PointAddress, reverseGeocode } from '@/lib/places/api'
import type { Coordinates } from '@/lib/records'

/** A map that is being pushed along rests shorter than this. */
const REST_MS = 400

/** The address of a point, once it is found. A new point has none until its own answer comes. */
export function useAddressAt(point: Coordinates | null): PointAddress | null {
  const [found, setFound] = useState<{ point: Coordinates; address: PointAddress | null }>()

  useEffect(() => {
    if (!point) return
    const ask = async () => ({ point, address: await reverseGeocode(point.lat, point.lng) })
    return askAfterPause(REST_MS, ask, setFound)
  }, [point])

  return found?.point === point ? found.address : null
}
