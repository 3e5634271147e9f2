import { DOUBLE_TAP_MS, DOUBLE_TAP_REACH } from './doubleTap'

function createShield({ clientX, clientY }: MouseEvent): HTMLElement {
  const shield = document.createElement('div')
  shield.style.cssText = `position: fixed; z-index: 2147483647; left: ${clientX}px; top: ${clientY}px;
    margin: -${DOUBLE_TAP_REACH}px; padding: ${DOUBLE_TAP_REACH}px; touch-action: manipulation`
  // The focus stays where the first tap has put it.
  shield.onmousedown = event => event.preventDefault()
  return shield
}

/**
 * In a browser: once the clicked control has left the spot, an invisible shield lies there for the rest of a double
 * tap's time. Unlike a dropped click, that also spares fields and links, and whatever drives the browser waits for it.
 */
export function shieldSpot(click: MouseEvent, pressed: Element): void {
  // Without a pointer, as from the keyboard, `detail` is 0.
  if (click.detail === 0) return

  const shield = createShield(click)
  const changes = new MutationObserver(() => {
    if (pressed.contains(document.elementFromPoint(click.clientX, click.clientY))) return
    // Nothing outside an open dialog can lie above it, and the next one may open where the last has closed.
    const topmost = document.querySelector('dialog[open]') ?? document.body
    if (shield.parentElement !== topmost) topmost.append(shield)
  })
  const stop = () => {
    changes.disconnect()
    shield.remove()
  }
  changes.observe(document.body, { subtree: true, childList: true, attributes: true })
  shield.onwheel = stop
  setTimeout(stop, DOUBLE_TAP_MS)
}
