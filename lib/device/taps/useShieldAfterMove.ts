import { useEffect, useState } from 'react'
import type { ViewStyle } from 'react-native'

import { DOUBLE_TAP_MS } from './doubleTap'

/**
 * When a row leaves after a slow answer, the next ones come under a finger that was meant for others. Gives the rows a
 * style that lets none be pressed until people have had time to see it. `order` tells which are shown; it is undefined
 * before there are any.
 */
export function useShieldAfterMove(order: string | undefined): ViewStyle | undefined {
  const [seen, setSeen] = useState(order)
  useEffect(() => {
    const timer = setTimeout(() => setSeen(order), DOUBLE_TAP_MS)
    return () => clearTimeout(timer)
  }, [order])
  return seen === undefined || seen === order ? undefined : { pointerEvents: 'none' }
}
