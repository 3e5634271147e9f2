/*
 * Leaves the focus to the system: what would move it does nothing, and only the check for typing
 * asks React Native.
 */
import { TextInput } from 'react-native'

/** A phone's screen reader keeps its place by itself. */
export function keepFocus(): void {}

export function focusFieldBeside(_press: unknown): void {}

export function catchFocus(_view: unknown): void {}

export function focusPlace(_place: unknown): void {}

export function focusOn(_id?: string): void {}

export const cameByKeyboard = (_focus: unknown): boolean => false

export const isTyping = (): boolean => !!TextInput.State.currentlyFocusedInput()
