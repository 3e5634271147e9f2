import { useRef } from 'react'
import type { View } from 'react-native'

import { useLatest } from '@/lib/async/useLatest'
import { measureAnchor } from '@/ui/messages/measureAnchor'
import type { Anchor } from '@/ui/messages/menuPlacement'

/** A long press that tells where the view under `ref` stands, for the menu that opens beside it. */
export function useHold(onLongPress: (anchor: Anchor | null) => void) {
  const ref = useRef<View>(null)
  const hold = useLatest(() => measureAnchor(ref.current, onLongPress))
  return { ref, hold }
}
