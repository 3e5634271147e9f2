import type { Ref } from 'react'
import { type LayoutChangeEvent, View, type ViewProps } from 'react-native'

interface Props extends ViewProps {
  ref?: Ref<View>
}

/**
 * The frame of a FlashList's rows, its `CellRendererComponent`. When the list gets shorter, a row that has gone may
 * still tell its size, and the list throws: https://github.com/Shopify/flash-list/issues/2291. Goes with that fault.
 */
export function ListCell({ onLayout, ...props }: Props) {
  const report = (event: LayoutChangeEvent) => {
    try {
      onLayout?.(event)
    } catch {}
  }
  return <View {...props} onLayout={report} />
}
