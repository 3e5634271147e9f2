/** Follows the page's scrolling: the name moves into the header once it has left, and unfolded hours come into view. */
import { type RefObject, useRef, useState } from 'react'
import type { LayoutChangeEvent, ScrollView, ScrollViewProps } from 'react-native'

import { nameEdgeOf, scrollTargetForBlock } from '@/lib/places/layout'

const MARGIN = 16

export function usePageScroll(view: RefObject<ScrollView | null>) {
  const [titleShown, setTitleShown] = useState(false)
  const measures = useRef({ viewH: 0, scrollY: 0, bodyTop: 0, cardTop: 0, nameBottom: 40 })
  const note = (measured: Partial<typeof measures.current>) => Object.assign(measures.current, measured)

  const viewProps: Pick<ScrollViewProps, 'scrollEventThrottle' | 'onLayout' | 'onScroll'> = {
    scrollEventThrottle: 32,
    onLayout: ({ nativeEvent }) => note({ viewH: nativeEvent.layout.height }),
    onScroll: ({ nativeEvent }) => {
      const { scrollY, bodyTop, cardTop, nameBottom } = note({ scrollY: nativeEvent.contentOffset.y })
      setTitleShown(scrollY > nameEdgeOf(bodyTop, cardTop, nameBottom))
    },
  }

  const reveal = ({ nativeEvent: { layout } }: LayoutChangeEvent) => {
    const { viewH, scrollY, bodyTop } = measures.current
    const y = scrollTargetForBlock({
      viewH,
      scrollY,
      blockY: bodyTop + layout.y,
      blockH: layout.height,
      margin: MARGIN,
    })
    if (y !== null) view.current?.scrollTo({ y, animated: true })
  }

  return {
    titleShown,
    viewProps,
    /** For the layout events of a block of the body that must stay in view. */
    reveal,
    onBodyLayout: ({ nativeEvent }: LayoutChangeEvent) => note({ bodyTop: nativeEvent.layout.y }),
    onCardLayout: ({ nativeEvent }: LayoutChangeEvent) => note({ cardTop: nativeEvent.layout.y }),
    onNameLayout: ({ nativeEvent: { layout } }: LayoutChangeEvent) => note({ nameBottom: layout.y + layout.height }),
  }
}
