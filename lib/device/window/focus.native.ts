/** A phone's screen reader keeps its place by itself. */
export const keepFocus = (): (() => void) | undefined => undefined

export function catchFocus(_view: unknown): void {}
