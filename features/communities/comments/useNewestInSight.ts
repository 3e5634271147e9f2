import type { FlashListRef } from '@shopify/flash-list'
import { useEffect, useRef } from 'react'

import { useLatest } from '@/lib/async/useLatest'
import type { PostComment } from '@/lib/records'

/** Takes the list to its newest comment: by itself when the first ones show, later with `showNewest`. */
export function useNewestInSight(shownCount: number) {
  const list = useRef<FlashListRef<PostComment>>(null)
  const hasJumped = useRef(false)

  // Not `scrollToEnd`: it ends in a timer that throws when the list has gone meanwhile.
  const scroll = useLatest((animated: boolean) => {
    if (shownCount > 0) list.current?.scrollToIndex({ index: shownCount - 1, animated }).catch(() => {})
  })

  useEffect(() => {
    if (shownCount === 0 || hasJumped.current) return
    hasJumped.current = true
    requestAnimationFrame(() => scroll(false))
  }, [shownCount, scroll])

  return { list, showNewest: () => requestAnimationFrame(() => scroll(true)) }
}
