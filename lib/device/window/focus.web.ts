/** A browser drops the keyboard's focus to the page when its control is disabled or replaced. */

function swallowWhileDisabled(this: HTMLButtonElement, click: Event): void {
  if (this.getAttribute('aria-disabled') === 'true') click.stopPropagation()
}

/**
 * Lets the focused button keep the focus if it has just been disabled: `aria-disabled` alone tells of its state then,
 * and its clicks go nowhere while that stands.
 */
export function keepFocus(): void {
  const button = document.activeElement
  if (!(button instanceof HTMLButtonElement) || !button.disabled) return
  button.disabled = false
  button.addEventListener('click', swallowWhileDisabled)
}

/** The ref of a view that takes the focus when it appears, if nothing else has it. */
export function catchFocus(view: unknown): void {
  if (view instanceof HTMLElement && document.activeElement === document.body) view.focus({ preventScroll: true })
}

/** A text field has the focus. */
export const isTyping = (): boolean => !!document.activeElement?.matches('input, textarea')
