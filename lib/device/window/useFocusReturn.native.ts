/** A phone puts the screen reader back by itself. */
export const useFocusReturn = (): (() => void) | undefined => undefined

export function useKeyboardPlace(): void {}
