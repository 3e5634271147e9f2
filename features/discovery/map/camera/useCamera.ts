/** Moves the map, and knows what it shows. */
import { type RefObject, useRef, useState } from 'react'

import { type MapRegion, regionAt } from '@/lib/geo/geometry'
import type { Coordinates } from '@/lib/records'
import type { MapCamera } from '@/ui/map/mapTypes'
import { locateUser } from '@/ui/map/userPosition'

import type { ClearPart } from '../overlayLayout'
import { type Framing, inClearPart, metersApart, sameRegion, zoomedInto } from './regions'

/** How far from the first aim the camera may come to rest, and how often it is sent there again. */
export const CAMERA_TOLERANCE_M = 300
export const CAMERA_MAX_TRIES = 5

export const QUICK_MOVE_MS = 300
export const MOVE_MS = 350
const LOCATE_SPAN_DEGREES = 0.01

/** `clearMiddle` moves away what covers the middle of the map, where a pressed cluster and the user's place are brought. */
export function useCamera(mapRef: RefObject<MapCamera | null>, clear: ClearPart, clearMiddle: () => void) {
  const [region, setRegion] = useState<MapRegion | null>(null)
  const [bearing, setBearing] = useState(0)
  const [framing, setFraming] = useState<Framing>()
  /** The framing’s region, for a map that moves at once: it reports that before the framing is drawn. */
  const aimed = useRef<MapRegion>(null)
  const triesLeft = useRef(CAMERA_MAX_TRIES)

  const move = (to: MapRegion, durationMs = MOVE_MS) => {
    setRegion(to)
    mapRef.current?.moveTo(to, durationMs)
  }

  /** Unlike a mere move, an aim is where a map that is built anew comes back to. */
  const aim = (anchor: Coordinates, around: Framing['around'], durationMs?: number, searchIn?: Framing['searchIn']) => {
    const to = inClearPart(around(anchor, clear), clear)
    aimed.current = to
    setFraming({ anchor, around, searchIn, region: to, width: clear.width })
    move(to, durationMs)
    searchIn?.(to)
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
    aim(position, at => regionAt(at, LOCATE_SPAN_DEGREES))
  }

  return { region, framing, bearing, setBearing, aim, returnToAim, onRegionSettled, zoomInto, faceNorth, locate }
}

export type Camera = ReturnType<typeof useCamera>
