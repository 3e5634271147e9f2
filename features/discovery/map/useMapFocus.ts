import { useEffect, useState } from 'react'

import { useOnReturn } from '@/lib/async/focus'
import { focusOn } from '@/lib/device/window/focus'

import { takeMapFocus } from '../mapFocus'

/** Of the view that holds the map and its pins. */
export const MAP_ID = 'map'

/** The last point that another screen has handed to the map, and how often the user has come back to the tab. */
export function useMapFocus(onHandedOver: () => void) {
  const [focus, setFocus] = useState(takeMapFocus)
  const [visits, setVisits] = useState(0)
  useOnReturn(() => {
    setVisits(visits + 1)
    const handedOver = takeMapFocus()
    if (!handedOver) return
    setFocus(handedOver)
    onHandedOver()
  })
  // The keyboard goes on from there, not from the row in the sheet that has led to the point.
  useEffect(() => {
    if (focus) focusOn(MAP_ID)
  }, [focus])
  return { focus, visits }
}
