import { useState } from 'react'
import type { NativeScrollEvent, NativeSyntheticEvent } from 'react-native'

/** Whether content scrolled this far has left the top, so that the bar above it needs a rule. */
export const edgeVisible = (offsetY: number): boolean => offsetY > 4

/** Tells a screen whether its content has left the top; `onScroll` goes to its scroll view or list. */
export function useScrolledEdge() {
  const [scrolled, setScrolled] = useState(false)
  const onScroll = (event: NativeSyntheticEvent<NativeScrollEvent>) =>
    setScrolled(edgeVisible(event.nativeEvent.contentOffset.y))
  return { scrolled, onScroll }
}
