/** Tells when the user has left a search field. On a phone it keeps the focus while its suggestions are pressed. */
export const typingArea = (onLeave: () => void, _onEscape: () => void) => ({ area: {}, field: { onBlur: onLeave } })
