/** A browser drops the keyboard's focus to the page when its control is disabled or replaced. */
import type { FocusEvent, GestureResponderEvent } from 'react-native'

import { isByKeyboard } from '../taps/browserPress.web'

function swallowWhileDisabled(this: HTMLButtonElement, click: Event): void {
  if (this.getAttribute('aria-disabled') === 'true') click.stopPropagation()
}

/**
 * Lets the focused button keep the focus if it has just been disabled: `aria-disabled` alone tells of its state then,
 * and its clicks go nowhere while that stands.
 */
export function keepFocus(): void {
  if (document.activeElement instanceof HTMLButtonElement) letHoldFocus(document.activeElement)
}

function letHoldFocus(button: HTMLButtonElement): void {
  if (!button.disabled) return
  button.disabled = false
  button.addEventListener('click', swallowWhileDisabled)
}

let handover: MutationObserver | undefined

/**
 * When a button is replaced after a press by the keyboard, the new one gets the focus. A neighbour that only moves up
 * doesn't: after «Приду» that is the button that gives the seat away, and Enter would press it.
 */
export function passFocusOn(press: GestureResponderEvent): void {
  const pressed: unknown = press.currentTarget
  if (!isByKeyboard(press) || !(pressed instanceof HTMLButtonElement)) return

  handover?.disconnect()
  // The new one may be replaced as well, once its call has ended.
  let holder = pressed
  handover = new MutationObserver((changes, observer) => {
    if (holder.isConnected) return
    const added = changes.flatMap(({ addedNodes }) => Array.from(addedNodes))
    const next = added.find(node => node instanceof HTMLButtonElement)
    if (!next || document.activeElement !== document.body) return observer.disconnect()
    letHoldFocus(next)
    next.focus({ preventScroll: true })
    holder = next
  })
  handover.observe(pressed.parentElement!, { childList: true })
}

/** Gives the focus to the text field beside a pressed control, which may go now. */
export function focusFieldBeside({ currentTarget }: GestureResponderEvent): void {
  const pressed: unknown = currentTarget
  let around = pressed instanceof Element ? pressed.parentElement : null
  while (around && !around.querySelector('input, textarea')) around = around.parentElement
  around?.querySelector<HTMLElement>('input, textarea')?.focus()
}

/** The ref of a view that takes the focus when it appears, if nothing else has it. */
export function catchFocus(view: unknown): void {
  if (view instanceof HTMLElement && document.activeElement === document.body) view.focus({ preventScroll: true })
}

/** Leads the keyboard and the screen reader to the view with that `id`. Whoever uses a finger sees nothing move. */
export function focusOn(id = ''): void {
  const view = document.getElementById(id)
  view?.focus({ preventScroll: true })
  if (view?.matches(':focus-visible')) view.scrollIntoView({ block: 'nearest' })
}

/** For a view's `onFocus`: the keyboard has reached something in it that lies, unseen, beneath something else. */
export function isFocusCovered({ target, currentTarget }: FocusEvent): boolean {
  const [reached, view]: unknown[] = [target, currentTarget]
  if (!(reached instanceof Element) || !(view instanceof Element) || !reached.matches(':focus-visible')) return false
  const { x, y, width, height } = reached.getBoundingClientRect()
  const above = document.elementFromPoint(x + width / 2, y + height / 2)
  return above !== null && !view.contains(above)
}

/**
 * Matches the keyboard's place on a page: no text field, which would bring up a phone's keys, and nothing that a pointer
 * has pressed.
 */
export const KEYBOARD_PLACE = ':focus-visible:not(input, textarea)'

/** A text field has the focus. */
export const isTyping = (): boolean => !!document.activeElement?.matches('input, textarea')
