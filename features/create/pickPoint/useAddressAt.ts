import { useEffect, useState } from 'react'

import { askAfterPause } from '@/lib/async/waiting'
import { type PointAddress, reverseGeocode } from '@/lib/places/api'
import type { Coordinates } from '@/lib/records'

/** A map that is being pushed along rests shorter than this. */
const REST_MS = 400

/** The address of a point: null where there is none, undefined until the answer for this very point comes. */
export function useAddressAt(point: Coordinates | null): PointAddress | null | undefined {
  const [found, setFound] = useState<{ point: Coordinates; address: PointAddress | null }>()

  useEffect(() => {
    if (!point) return
    const ask = async () => ({ point, address: await reverseGeocode(point.lat, point.lng) })
    return askAfterPause(REST_MS, ask, setFound)
  }, [point])

  return found?.point === point ? found.address : undefined
}
