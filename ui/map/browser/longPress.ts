import type { Map as LibreMap, MapMouseEvent, MapTouchEvent } from 'maplibre-gl'

import type { Coordinates } from '@/lib/records'

const HOLD_MS = 500
const RIGHT_BUTTON = 2
const ENDS_OF_A_HOLD = ['mouseup', 'mouseout', 'touchend', 'touchcancel', 'movestart', 'remove']

/** Tells of a finger or a button that is held still on the bare map, and of a right click there. */
export function watchLongPress(map: LibreMap, onLongPress: (point: Coordinates) => void): void {
  let holding: ReturnType<typeof setTimeout> | undefined
  const release = () => clearTimeout(holding)

  const tell = ({ lngLat, originalEvent }: MapMouseEvent | MapTouchEvent) => {
    const { lat, lng } = lngLat.wrap()
    if (originalEvent.target === map.getCanvas()) onLongPress({ lat, lng })
  }
  const press = (event: MapMouseEvent | MapTouchEvent, mayHold: boolean) => {
    release()
    if (mayHold) holding = setTimeout(() => tell(event), HOLD_MS)
  }

  map.on('mousedown', event => press(event, event.originalEvent.button === 0))
  map.on('touchstart', event => press(event, event.points.length === 1))
  // A held finger asks for the menu too, and was told already.
  map.on('contextmenu', event => event.originalEvent.button === RIGHT_BUTTON && tell(event))
  for (const end of ENDS_OF_A_HOLD) map.on(end, release)
}
