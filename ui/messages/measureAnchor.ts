import type { View } from 'react-native'

import type { Anchor } from './menuPlacement'

/** Tells where a view stands in the window, for the menu that opens beside it; null when it is not on the screen. */
export function measureAnchor(view: View | null, tell: (anchor: Anchor | null) => void): void {
  if (!view) return tell(null)
  view.measureInWindow((x, y, width, height) => tell(width > 0 ? { x, y, width, height } : null))
}
