import type { FocusEvent, KeyboardEvent, MouseEvent } from 'react'

/**
 * Tells when the user has left a search field and its suggestions, which lie in the `area` together. A browser would
 * end the field's focus as soon as the button goes down, and the suggestion would be gone before the click. Escape ends
 * the search from anywhere in the area.
 */
export const typingArea = (
  onLeave: () => void,
  onEscape: () => void,
): { area: object; field: { onBlur?: () => void } } => ({
  area: {
    onMouseDown: (event: MouseEvent) => event.target instanceof HTMLInputElement || event.preventDefault(),
    onBlur: ({ currentTarget, relatedTarget }: FocusEvent) => currentTarget.contains(relatedTarget) || onLeave(),
    // On its way down: a text field lets no key up.
    onKeyDownCapture: ({ key }: KeyboardEvent) => key === 'Escape' && onEscape(),
  },
  field: {},
})
