import { router, useNavigation } from 'expo-router'

import type { MyPlace } from '@/lib/records'
import { usePending } from '@/shell/PendingPicks'

/** Gives the way to hand an own place to the creation form beneath, and to return there. */
export function useHandOver(): (place: MyPlace) => void {
  const navigation = useNavigation()
  const { setPlace } = usePending()
  return ({ id, name, lat, lng }) => {
    setPlace({ name, lat, lng, userPlaceId: id })
    // At a bare address, a reload would open the form of a new meeting in place of an edited one.
    const form = navigation.getState()?.routes.findLast(route => route.name === 'create')
    router.dismissTo({ pathname: '/create', params: { ...form?.params } })
  }
}
