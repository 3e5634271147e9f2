import { useOnReturn, useWhileFocused } from '@/lib/async/focus'
import { useLoad } from '@/lib/async/useLoad'
import { watchResume } from '@/lib/client/network'
import { distanceMeters } from '@/lib/geo/geometry'
import { useLocationChoice, userCoordsOrNull } from '@/lib/geo/locationChoice'
import type { Coordinates } from '@/lib/records'

import { SEARCH_AGAIN_FROM_M } from './map/camera/regions'

/** The user's position, if it may be used. Whoever comes back may have travelled, or allowed it in the system's settings. */
export function useUserPosition({ mayAsk = true } = {}): Coordinates | null {
  const { data: position = null, amend } = useLoad(() => userCoordsOrNull({ mayAsk }), [], {
    follows: useLocationChoice(),
  })

  const lookAgain = async () => {
    const seen = await userCoordsOrNull({ mayAsk: false })
    // Each new position searches the places anew, and cuts their further pages.
    if (seen) amend(known => (known && distanceMeters(known, seen) < SEARCH_AGAIN_FROM_M ? known : seen))
  }
  useOnReturn(lookAgain)
  useWhileFocused(() => watchResume(lookAgain))
  return position
}
