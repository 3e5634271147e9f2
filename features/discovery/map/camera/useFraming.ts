/** Aims the map at what the user has asked for, and knows where a search for places is to look. */
import { useEffect, useEffectEvent, useState } from 'react'

import type { MapRegion } from '@/lib/geo/geometry'
import type { Coordinates, Place } from '@/lib/records'

import type { ClearPart } from '../overlayLayout'
import { type Framing, isFramed, placesRegion, searchCenter } from './regions'
import { type Camera, QUICK_MOVE_MS } from './useCamera'

/** Until the map has taken on the size of a turned window: a move before that is cut short. */
const TURNING_MS = 300

export function useFraming({ region, aim }: Camera, clear: ClearPart, me: Coordinates | null) {
  const [framing, setFraming] = useState<Framing>()
  const center = me ?? (region && searchCenter(region, framing))

  const show = (next: Framing, durationMs?: number) => {
    setFraming(next)
    aim(next.region, durationMs)
  }
  const showPlaces = (places: Place[]) => {
    if (!center || places.length === 0) return
    const framed = placesRegion(places, center, clear)
    show({ anchor: center, region: framed, places, width: clear.width }, QUICK_MOVE_MS)
  }

  // In a turned window another part of the map is clear.
  const showAgain = useEffectEvent(() => {
    const isTurned = framing?.width !== clear.width
    if (isTurned && region && isFramed(region, framing)) showPlaces(framing.places ?? [])
  })
  useEffect(() => {
    const timer = setTimeout(showAgain, TURNING_MS)
    return () => clearTimeout(timer)
  }, [clear.width])

  return {
    center,
    showPlaces,
    showAround: (anchor: Coordinates, area: MapRegion, durationMs?: number) =>
      show({ anchor, region: area }, durationMs),
  }
}
