import { Platform } from 'react-native'

/** Further than a hand shakes while it clicks. */
const DRAG_PX = 12

function listen(element: HTMLElement): () => void {
  let down = { x: 0, y: 0 }
  const remember = (event: PointerEvent) => {
    down = { x: event.clientX, y: event.clientY }
  }
  const drop = (event: MouseEvent) => {
    // Without a pointer, as from the keyboard, `detail` is 0.
    if (event.detail > 0 && Math.hypot(event.clientX - down.x, event.clientY - down.y) > DRAG_PX)
      event.stopPropagation()
  }
  element.addEventListener('pointerdown', remember, true)
  element.addEventListener('click', drop, true)
  return () => {
    element.removeEventListener('pointerdown', remember, true)
    element.removeEventListener('click', drop, true)
  }
}

/**
 * The `ref` of a view that is dragged. Browsers end a drag of the mouse with a click, which what lies inside would
 * take for a press.
 */
export const dropDragClicks =
  Platform.OS === 'web'
    ? (element: unknown) => (element instanceof HTMLElement ? listen(element) : undefined)
    : undefined
