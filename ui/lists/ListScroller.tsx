import { useState } from 'react'
import { Platform, ScrollView, type ScrollViewProps } from 'react-native'

import { createScrollPace } from './scrollPace'

function PacedScrollView({ onScroll, ...props }: ScrollViewProps) {
  const [isWorthTelling] = useState(createScrollPace)
  return (
    <ScrollView
      scrollEventThrottle={32}
      {...props}
      onScroll={event => {
        if (isWorthTelling(event.nativeEvent, event.timeStamp)) onScroll?.(event)
      }}
    />
  )
}

/** The `renderScrollComponent` of a long FlashList. Phones need none: their rows aren't drawn on the frames' thread. */
export const ListScroller = Platform.OS === 'web' ? PacedScrollView : undefined
