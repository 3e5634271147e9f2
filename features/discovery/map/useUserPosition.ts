import { useLoad } from '@/lib/async/useLoad'
import { useRefetchOnResume } from '@/lib/client/network'
import { useLocationChoice, userCoordsOrNull } from '@/lib/geo/locationChoice'
import type { Coordinates } from '@/lib/records'

/** The user's position, if it may be used. The sheet sends people to the system's settings to allow it, and they return. */
export function useUserPosition(): Coordinates | null {
  const { data: position = null, set } = useLoad(() => userCoordsOrNull(), [], {
    follows: useLocationChoice(),
  })

  const lookAgain = async () => {
    const allowed = await userCoordsOrNull({ mayAsk: false })
    if (allowed) set(allowed)
  }
  useRefetchOnResume(position ? undefined : lookAgain)
  return position
}
