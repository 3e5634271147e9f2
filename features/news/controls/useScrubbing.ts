import { useEffect, useRef, useState } from 'react'
import type { GestureResponderEvent, View, ViewProps } from 'react-native'

import { seekNews } from '../player/engine'

/** A finger on the seek bar: `dragged` is the second under it, and lifting it seeks there. `touch` goes on the bar. */
export function useScrubbing(duration: number, onPreview?: (second: number | null) => void) {
  const bar = useRef<View>(null)
  const box = useRef({ left: 0, width: 0 })
  const fingerX = useRef<number | null>(null)
  const [dragged, setDragged] = useState<number | null>(null)

  // The post may end under the finger, and its bar with it.
  useEffect(() => () => onPreview?.(null), [onPreview])

  const secondAt = (x: number | null) => {
    const { left, width } = box.current
    if (x === null) return null
    return width > 0 ? Math.min(1, Math.max(0, (x - left) / width)) * duration : 0
  }
  const show = (x: number | null) => {
    fingerX.current = x
    setDragged(secondAt(x))
    onPreview?.(secondAt(x))
  }
  const follow = (event: GestureResponderEvent) => show(event.nativeEvent.pageX)
  const measure = () =>
    bar.current?.measureInWindow((left, _top, width) => {
      box.current = { left, width }
      if (fingerX.current !== null) show(fingerX.current)
    })

  const touch = {
    onLayout: measure,
    onStartShouldSetResponder: () => duration > 0,
    onMoveShouldSetResponder: () => duration > 0,
    onResponderTerminationRequest: () => false,
    onResponderGrant: event => {
      measure()
      follow(event)
    },
    onResponderMove: follow,
    onResponderRelease: () => {
      const second = secondAt(fingerX.current)
      if (second !== null) seekNews(second)
      show(null)
    },
    onResponderTerminate: () => show(null),
  } satisfies ViewProps

  return { bar, touch, dragged }
}
