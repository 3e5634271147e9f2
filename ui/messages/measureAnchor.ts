import { Platform, type View } from 'react-native'

import type { Anchor } from './menuPlacement'

/** Tells where a view stands in the window, for the menu that opens beside it; null when it is not on the screen. */
export function measureAnchor(view: View | null, tell: (anchor: Anchor | null) => void): void {
  if (!view) return tell(null)
  const answer = (x: number, y: number, width: number, height: number) =>
    tell(width > 0 ? { x, y, width, height } : null)
  // Android's `measureInWindow` counts from below the status bar, while the menu's layer begins at the very top.
  if (Platform.OS === 'android') view.measure((_x, _y, width, height, x, y) => answer(x, y, width, height))
  else view.measureInWindow(answer)
}
