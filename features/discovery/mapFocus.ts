/** The point that another screen asks the Map tab to show. It waits here until the tab takes it. */
import { onDeviceWipe } from '@/lib/account/deviceWipe'
import type { Coordinates } from '@/lib/records'

export interface MapFocus extends Coordinates {
  /** Printed on the point's plate. */
  name?: string
  /** The `Place` that the point opens. */
  placeId?: string
}

let waiting: MapFocus | null = null

onDeviceWipe(() => (waiting = null))

/** Replaces a point that was not taken yet. The caller then opens `/map`. */
export function requestMapFocus(focus: MapFocus): void {
  waiting = focus
}

export function takeMapFocus(): MapFocus | null {
  const focus = waiting
  waiting = null
  return focus
}
