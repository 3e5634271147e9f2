/** How a browser presses our controls otherwise than a phone does. */
import type { KeyboardEvent } from 'react'

/** The click of a pointer has a `detail`. */
export const isByKeyboard = ({ nativeEvent: click }: { nativeEvent: unknown }): boolean =>
  !(click instanceof MouseEvent && click.detail > 0)

/** The arrow keys lead through a group of options. They choose nothing: a poll counts a choice at once. */
function focusNextOption(event: KeyboardEvent<HTMLElement>, steps: number): void {
  const { currentTarget: option } = event
  const group = option.closest('[role=radiogroup], [role=tablist]')
  if (!group) return
  const options = Array.from(group.querySelectorAll<HTMLElement>(`[role=${option.role}]`))
  event.preventDefault()
  options.at((options.indexOf(option) + steps) % options.length)?.focus()
}

const STEPS: Record<string, number | undefined> = { ArrowLeft: -1, ArrowUp: -1, ArrowRight: 1, ArrowDown: 1 }

/** Browsers do this for real buttons and links only; ours, and switches, checkboxes and tabs, want it too. */
export function pressOnKey(event: KeyboardEvent<HTMLElement>): void {
  const { currentTarget } = event
  if (event.target !== currentTarget) return
  // Macs have no menu key.
  if (event.key === 'Enter' && event.ctrlKey) {
    event.preventDefault()
    currentTarget.dispatchEvent(new MouseEvent('contextmenu', { bubbles: true, cancelable: true }))
    return
  }
  const steps = STEPS[event.key]
  if (steps) return focusNextOption(event, steps)
  // Held down, Enter would press a real button again and again.
  if (event.repeat && event.key === 'Enter') event.preventDefault()
  const presses = event.key === ' ' || (event.key === 'Enter' && currentTarget.role === 'link')
  if (!presses || /^(BUTTON|A)$/.test(currentTarget.tagName)) return
  event.preventDefault()
  if (!event.repeat) currentTarget.click()
}

/** A finger that is lifted soon after a long press clicks: on the menu that has opened beneath it. */
export function dropClickOfRelease(): void {
  const touch = new AbortController()
  const end = (event: Event) => {
    event.preventDefault()
    touch.abort()
  }
  for (const type of ['touchend', 'touchcancel', 'mouseup']) {
    document.addEventListener(type, end, { capture: true, signal: touch.signal })
  }
}
