import { type RefObject, useEffect } from 'react'
import { type LayoutChangeEvent, Platform, View, type ViewProps } from 'react-native'

interface Props extends ViewProps {
  ref: RefObject<View | null>
  index: number
}

/**
 * Reused rows stand in the page in any order. This tells Tab and screen readers the list's own, in the browsers that
 * know `reading-flow`.
 */
function readAt(index: number, row: unknown): void {
  if (Platform.OS !== 'web' || !(row instanceof HTMLElement)) return
  row.parentElement?.style.setProperty('reading-flow', 'source-order')
  row.style.setProperty('reading-order', String(index))
}

/** The frame of a FlashList's rows, its `CellRendererComponent`. */
export function ListCell({ ref, index, onLayout, ...props }: Props) {
  useEffect(() => readAt(index, ref.current), [index, ref])

  // When the list gets shorter, a row that has gone may still tell its size, and the list throws:
  // https://github.com/Shopify/flash-list/issues/2291. Goes with that fault.
  const report = (event: LayoutChangeEvent) => {
    try {
      onLayout?.(event)
    } catch {}
  }
  return <View {...props} ref={ref} onLayout={report} />
}
