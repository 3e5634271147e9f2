/** A phone presses by touch alone. */
export const isByKeyboard = (_press: unknown): boolean => false

export const pressOnKey = undefined

export function dropClickOfRelease(): void {}
