import type { Ref } from 'react'
import { type LayoutChangeEvent, View, type ViewProps } from 'react-native'

/** The frame of a FlashList's rows, its `CellRendererComponent`. */
export function ListCell({ onLayout, ...props }: ViewProps & { ref: Ref<View> }) {
  // When the list gets shorter, a row that has gone may still tell its size, and the list throws:
  // https://github.com/Shopify/flash-list/issues/2291. Goes with that fault.
  const report = (event: LayoutChangeEvent) => {
    if (!onLayout) return
    try {
      onLayout(event)
    } catch {}
  }
  return <View {...props} onLayout={report} />
}
