import { useState } from 'react'

/** Tells whether one of the fields that were handed `inputProps` has the focus, for `KeyboardDoneBar`. */
export function useKeyboardDone() {
  const [focused, setFocused] = useState(false)
  const [inputProps] = useState({ onFocus: () => setFocused(true), onBlur: () => setFocused(false) })
  return { focused, inputProps }
}
