/** A browser drops the keyboard's focus to the page when its control is disabled or replaced. */

const swallow = (click: Event) => click.stopPropagation()

/**
 * Lets a button that has just been disabled keep the focus: `aria-disabled` alone tells of its state then, and its
 * clicks go nowhere. Returns what to call when it is enabled again.
 */
export function keepFocus(): (() => void) | undefined {
  const button = document.activeElement
  if (!(button instanceof HTMLButtonElement) || !button.disabled) return undefined
  button.disabled = false
  button.addEventListener('click', swallow)
  return () => button.removeEventListener('click', swallow)
}

/** The ref of a view that takes the focus when it appears, if nothing else has it. */
export function catchFocus(view: unknown): void {
  if (view instanceof HTMLElement && document.activeElement === document.body) view.focus({ preventScroll: true })
}
