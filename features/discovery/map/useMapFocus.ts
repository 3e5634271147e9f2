import { useState } from 'react'

import { useOnReturn } from '@/lib/async/focus'

import { takeMapFocus } from '../mapFocus'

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
  return { focus, visits }
}
