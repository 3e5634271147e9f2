/** Aims the map at what the user has asked for, and knows where a search for places is to look. */
import { useEffect, useEffectEvent, useState } from 'react'

import type { Coordinates, Place } from '@/lib/records'

import type { ClearPart } from '../overlayLayout'
import { isFramed, isZoomed, placesRegion, searchCenter } from './regions'
import { type Camera, QUICK_MOVE_MS } from './useCamera'

/** Until the map has taken on the size of a turned window: a move before that is cut short. */
const TURNING_MS = 300

export function useFraming({ region, framing, aim }: Camera, clear: ClearPart, me: Coordinates | null) {
  const center = me ?? (region && searchCenter(region, framing))

  const showPlaces = (places: Place[]) => {
    if (center && places.length > 0) aim(center, (at, part) => placesRegion(places, at, part), QUICK_MOVE_MS)
  }

  // Only this tells whether the user has zoomed: a turn changes the spans by itself.
  const [beforeTurn, setBeforeTurn] = useState(region)
  if (framing?.width === clear.width && beforeTurn !== region) setBeforeTurn(region)

  // In a turned window another part of the map is clear.
  const showAgain = useEffectEvent(() => {
    if (!beforeTurn || !isFramed(beforeTurn, framing) || isZoomed(framing.region, beforeTurn)) return
    if (framing.width !== clear.width) aim(framing.anchor, framing.around, QUICK_MOVE_MS, framing.searchIn)
  })
  useEffect(() => {
    const timer = setTimeout(showAgain, TURNING_MS)
    return () => clearTimeout(timer)
  }, [clear.width])

  return { center, showPlaces }
}
