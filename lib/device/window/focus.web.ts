/** A browser drops the keyboard's focus to the page when its control is disabled or replaced. */
import type { FocusEvent, GestureResponderEvent } from 'react-native'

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

/**
 * What the keyboard goes on from when its control has gone: whatever has come in its place, or else what lay around it. Not
 * a neighbour that only moves up: after «Приду» that is the button that gives the seat away, and Enter would press it.
 */
function heirOf(gone: Element, changes: MutationRecord[]): Node | null | undefined {
  const removal = changes.find(({ removedNodes }) => Array.from(removedNodes).some(node => node.contains(gone)))
  if (!removal) return
  const { target, previousSibling } = removal
  const next = previousSibling ? previousSibling.nextSibling : target.firstChild
  const isNew = changes.some(({ addedNodes }) => Array.from(addedNodes).some(node => node === next))
  return next instanceof HTMLElement && (isNew || next.tabIndex < 0) ? next : target
}

let watch: MutationObserver | undefined

// Leads on within a page or a sheet. One that closes gives the focus back by itself.
document.addEventListener('focusin', ({ target: control, relatedTarget: before }) => {
  watch?.disconnect()
  if (!(control instanceof Element) || !control.matches(':focus-visible')) return
  watch = new MutationObserver((changes, observer) => {
    if (control.isConnected) return
    observer.disconnect()
    if (document.activeElement !== document.body) return
    // A field that Enter closes was opened by a button, which opens the next one.
    const wasOpened = control.matches('input, textarea') && before instanceof HTMLButtonElement && before.isConnected
    focusPlace(wasOpened ? before : heirOf(control, changes))
  })
  const frame = control.closest('main, [aria-modal]')
  if (frame) watch.observe(frame, { childList: true, subtree: true })
})

/** Surroundings hold no focus until they are told so; a text field must stay within reach of Tab. */
export function focusPlace(place: unknown): void {
  if (!(place instanceof HTMLElement)) return
  if (place instanceof HTMLButtonElement) letHoldFocus(place)
  else if (place.tabIndex === -1) place.tabIndex = -1
  place.focus({ preventScroll: true })
}

/**
 * Leads the focus from a pressed control, which may go now, to the text field beside it. Where the press took no focus,
 * as in the map's search, it stays where it was: the field would open what it offers for typing.
 */
export function focusFieldBeside({ currentTarget }: GestureResponderEvent): void {
  const pressed: unknown = currentTarget
  let around = pressed instanceof Element && pressed === document.activeElement ? pressed.parentElement : null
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

/** For a view's `onFocus`: it was the keyboard that has come there, no finger. */
export function cameByKeyboard({ target }: FocusEvent): boolean {
  const reached: unknown = target
  return reached instanceof Element && reached.matches(':focus-visible')
}

/**
 * Matches the keyboard's place on a page: no text field, which would bring up a phone's keys, and nothing that a pointer
 * has pressed.
 */
export const KEYBOARD_PLACE = ':focus-visible:not(input, textarea)'

/** A text field has the focus. */
export const isTyping = (): boolean => !!document.activeElement?.matches('input, textarea')
