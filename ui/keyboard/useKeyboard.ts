/** What screens ask about the software keyboard. Browsers tell nothing of theirs: for them there is none. */
import { useEffect, useState } from 'react'
import { Keyboard, type KeyboardMetrics } from 'react-native'

/** The keyboard's place on the screen, once it has come up and until it has gone. */
export function useKeyboardFrame(): Partial<KeyboardMetrics> | undefined {
  const [frame, setFrame] = useState<Partial<KeyboardMetrics>>()
  useEffect(() => {
    const shown = Keyboard.addListener('keyboardDidShow', event => setFrame({ ...event.endCoordinates }))
    const hidden = Keyboard.addListener('keyboardDidHide', () => setFrame(undefined))
    return () => {
      shown.remove()
      hidden.remove()
    }
  }, [])
  return frame
}

export const useKeyboardVisible = (): boolean => useKeyboardFrame() !== undefined

export const useKeyboardHeight = (): number => useKeyboardFrame()?.height ?? 0
