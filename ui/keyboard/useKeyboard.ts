/** What screens ask about the software keyboard. Browsers tell nothing of theirs: for them there is none. */
import { useEffect, useState } from 'react'
import { Keyboard, type KeyboardEvent, type KeyboardMetrics, Platform } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

/** The keyboard's place on the screen, once it has come up and until it has gone. */
function useKeyboardFrame(): Partial<KeyboardMetrics> | undefined {
  const [frame, setFrame] = useState(() => (Keyboard.isVisible() ? Keyboard.metrics() : undefined))
  useEffect(() => {
    const show = (event: KeyboardEvent) => setFrame({ ...event.endCoordinates })
    const hide = () => setFrame(undefined)
    const subscriptions = [
      // Only iOS tells beforehand.
      Keyboard.addListener('keyboardWillShow', show),
      Keyboard.addListener('keyboardWillHide', hide),
      Keyboard.addListener('keyboardDidShow', show),
      Keyboard.addListener('keyboardDidHide', hide),
    ]
    return () => subscriptions.forEach(subscription => subscription.remove())
  }, [])
  return frame
}

export const useKeyboardVisible = (): boolean => useKeyboardFrame() !== undefined

export const useKeyboardHeight = (): number => useKeyboardFrame()?.height ?? 0

/** How much of the window's bottom the keyboard hides. The app is drawn edge to edge, so no system makes room for it. */
export function useKeyboardCover(): number {
  const height = useKeyboardHeight()
  const { bottom } = useSafeAreaInsets()
  // Android leaves the navigation bar beneath the keyboard out of its height.
  return height > 0 && Platform.OS === 'android' ? height + bottom : height
}

/** The bottom inset for what stands at the foot of a screen: none while the screen stands on the keyboard. */
export function useBottomInset(): number {
  const { bottom } = useSafeAreaInsets()
  return useKeyboardHeight() > 0 ? 0 : bottom
}
