import { TextInput } from 'react-native'

/** A phone's screen reader keeps its place by itself. */
export function keepFocus(): void {}

export function passFocusOn(_press: unknown): void {}

export function catchFocus(_view: unknown): void {}

export const isTyping = (): boolean => !!TextInput.State.currentlyFocusedInput()
