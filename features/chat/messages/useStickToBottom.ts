/** Keeps a list at its newest end while messages come and its window changes, until the user scrolls away. */
import type { FlashListRef } from '@shopify/flash-list'
import { type RefObject, useEffect, useRef } from 'react'
import type { NativeScrollEvent, NativeSyntheticEvent } from 'react-native'

import { useLatest } from '@/lib/async/useLatest'

const NEAR_BOTTOM = 80

export function useStickToBottom<Item>(
  list: RefObject<FlashListRef<Item> | null>,
  items: Item[],
  onAtBottom: (isAtBottom: boolean) => void,
) {
  const isAtBottom = useRef(true)
  const lastOffset = useRef(0)

  const setAtBottom = (value: boolean) => {
    isAtBottom.current = value
    onAtBottom(value)
  }
  const stick = useLatest(() => {
    if (isAtBottom.current) list.current?.scrollToEnd({ animated: false })
  })
  useEffect(stick, [items, stick])

  return {
    onLayout: stick,
    onScroll({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>): void {
      const offset = nativeEvent.contentOffset.y
      const distance = nativeEvent.contentSize.height - nativeEvent.layoutMeasurement.height - offset
      // A tall message moves the end away as well, but only the user moves the list up.
      if (distance < NEAR_BOTTOM) setAtBottom(true)
      else if (offset < lastOffset.current) setAtBottom(false)
      lastOffset.current = offset
    },
    async showNewest(): Promise<void> {
      const isFarAway = !isAtBottom.current
      setAtBottom(true)
      if (isFarAway) await list.current?.scrollToEnd({ animated: true })
    },
  }
}
