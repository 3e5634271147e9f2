import { type CSSProperties, type ReactNode, type RefObject, useEffectEvent, useLayoutEffect } from 'react'

interface Props {
  ref: RefObject<HTMLDivElement | null>
  index: number
  style: CSSProperties
  onLayout: (event: { nativeEvent: { layout: DOMRectReadOnly } }) => void
  children: ReactNode
}

/**
 * The frame of a FlashList's rows, its `CellRendererComponent`. Not a `View`: that would work its style out again
 * whenever the row moves, and force a layout to tell its size.
 */
export function ListCell({ ref, index, style, onLayout, children }: Props) {
  const report = useEffectEvent((layout: DOMRectReadOnly) => onLayout({ nativeEvent: { layout } }))

  // Ends together with the row: the list throws when one that has gone tells its size.
  useLayoutEffect(() => {
    const observer = new ResizeObserver(entries => entries.forEach(({ contentRect }) => report(contentRect)))
    observer.observe(ref.current!)
    return () => observer.disconnect()
  }, [ref])

  // Reused rows stand in the page in any order. This tells Tab and screen readers the list's own, in the browsers that
  // know `reading-flow`.
  useLayoutEffect(() => {
    const list = ref.current!.parentElement!
    list.style.setProperty('reading-flow', 'source-order')
    // Chromium tells screen readers of a new order only once something in the list has come or gone.
    list.append('')
    list.lastChild!.remove()
  }, [ref, index])
  const order = { readingOrder: String(index) }

  return (
    <div ref={ref} style={{ display: 'flex', ...style, ...order }}>
      {children}
    </div>
  )
}
