/** Moves the map, and knows what it shows. */
import { type RefObject, useRef, useState } from 'react'

import { type MapRegion, regionAt } from '@/lib/geo/geometry'
import type { Coordinates } from '@/lib/records'
import type { MapCamera } from '@/ui/map/mapTypes'
import { locateUser } from '@/ui/map/userPosition'

import type { ClearPart } from '../overlayLayout'
import { inClearPart, metersApart, sameRegion, zoomedInto } from './regions'

/** How far from the first aim the camera may come to rest, and how often it is sent there again. */
export const CAMERA_TOLERANCE_M = 300
export const CAMERA_MAX_TRIES = 5

export const QUICK_MOVE_MS = 300
const MOVE_MS = 350
const LOCATE_SPAN_DEGREES = 0.01

/** `clearMiddle` moves away what covers the middle of the map, where a pressed cluster and the user's place are brought. */
export function useCamera(mapRef: RefObject<MapCamera | null>, clear: ClearPart, clearMiddle: () => void) {
  const [region, setRegion] = useState<MapRegion | null>(null)
  const [bearing, setBearing] = useState(0)
  const aimed = useRef<MapRegion>(null)
  const triesLeft = useRef(CAMERA_MAX_TRIES)

  const move = (to: MapRegion, durationMs = MOVE_MS) => {
    setRegion(to)
    mapRef.current?.moveTo(to, durationMs)
  }

  /** Unlike a mere move, an aim is where a map that is built anew comes back to. */
  const aim = (at: MapRegion, durationMs?: number) => {
    aimed.current = at
    move(at, durationMs)
  }

  const returnToAim = () => {
    if (aimed.current) mapRef.current?.moveTo(aimed.current)
  }

  const onRegionSettled = (reported: MapRegion) => {
    // A map whose layout isn't final yet misses its first aim. Once it has hit, every move is the user's own.
    if (aimed.current && triesLeft.current > 0) {
      const hasMissed = metersApart(aimed.current, reported) > CAMERA_TOLERANCE_M
      triesLeft.current = hasMissed ? triesLeft.current - 1 : 0
      if (hasMissed) return returnToAim()
    }
    setRegion(known => (sameRegion(known, reported) ? known : reported))
  }

  const zoomInto = (point: Coordinates) => {
    if (!region) return
    clearMiddle()
    move(inClearPart(zoomedInto(point, region), clear))
  }

  const faceNorth = () => {
    mapRef.current?.faceNorth(QUICK_MOVE_MS)
    setBearing(0)
  }

  const locate = async () => {
    const position = await locateUser()
    if (!position) return
    clearMiddle()
    aim(inClearPart(regionAt(position, LOCATE_SPAN_DEGREES), clear))
  }

  return { region, bearing, setBearing, aim, returnToAim, onRegionSettled, zoomInto, faceNorth, locate }
}

export type Camera = ReturnType<typeof useCamera>
