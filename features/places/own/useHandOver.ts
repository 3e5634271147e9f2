import { router } from 'expo-router'

import type { MyPlace } from '@/lib/records'
import { usePending } from '@/shell/PendingPicks'

/** Gives the way to hand an own place to the creation form beneath, and to return there. */
export function useHandOver(): (place: MyPlace) => void {
  const { setPlace } = usePending()
  return ({ id, name, lat, lng }) => {
    setPlace({ name, lat, lng, userPlaceId: id })
    router.dismissTo('/create')
  }
}
