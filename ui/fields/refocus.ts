import type { TextInput } from 'react-native'

/** Focuses the input. One that has the focus already gives it up first: only that brings a dismissed keyboard back. */
export function refocus(input: TextInput | null | undefined): void {
  if (!input) return
  if (!input.isFocused()) return input.focus()
  input.blur()
  setTimeout(() => input.focus(), 0)
}
