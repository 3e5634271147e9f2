import { type RefObject, useEffect, useEffectEvent, useState } from 'react'

import { useAuth } from '@/lib/account/session'
import { type MapRegion, pointOf, regionAt } from '@/lib/geo/geometry'
import { homeOrDeviceCoords } from '@/lib/geo/locationChoice'
import type { Coordinates } from '@/lib/records'
import type { MapCamera } from '@/ui/map/mapTypes'
import { locateUser } from '@/ui/map/userPosition'

import { isSamePoint } from './pointRules'

const STREET_SPAN = 0.005
const DISTRICT_SPAN = 0.01
const MOVE_MS = 300

/** The point under the centre of a map. Without a start, the map is sent to where the user is or lives. */
export function useCenterPoint(camera: RefObject<MapCamera | null>, start: Coordinates | null) {
  const { status, user } = useAuth()
  const [point, setPoint] = useState(start)

  const needsHome = !start && status === 'signedIn'
  const findHome = useEffectEvent(() => homeOrDeviceCoords(user?.country, user?.city))
  const openAt = useEffectEvent((home: Coordinates) => {
    // Finding it takes a while: the user may have moved the map to a point of their own.
    if (point) return
    camera.current?.moveTo(regionAt(home, DISTRICT_SPAN), MOVE_MS)
    setPoint(home)
  })
  useEffect(() => {
    if (needsHome) void findHome().then(home => openAt(home))
  }, [needsHome])

  const follow = (region: MapRegion) => {
    const center = pointOf(region)
    setPoint(last => (last && isSamePoint(last, center) ? last : center))
  }

  const locate = async () => {
    const position = await locateUser()
    if (position) camera.current?.moveTo(regionAt(position, STREET_SPAN), MOVE_MS)
  }

  // A map that is built anew in another colour scheme opens on the point that was reached.
  return { point, initialRegion: point ? regionAt(point, STREET_SPAN) : undefined, follow, locate }
}
