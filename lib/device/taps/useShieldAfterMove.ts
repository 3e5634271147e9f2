import { useEffect, useState } from 'react'
import type { ViewStyle } from 'react-native'

import { DOUBLE_TAP_MS } from './doubleTap'

/**
 * When a row leaves after a slow answer, the next ones come under a finger that was meant for others. Gives the rows a
 * style that lets none be pressed until people have had time to see it. `order` names those shown, with
 * commas between, and is undefined before there are any.
 */
export function useShieldAfterMove(order: string | undefined): Pick<ViewStyle, 'pointerEvents'> | undefined {
  const [seen, setSeen] = useState(order)
  useEffect(() => {
    const timer = setTimeout(() => setSeen(order), DOUBLE_TAP_MS)
    return () => clearTimeout(timer)
  }, [order])
  // Rows that were only added beneath the others move none.
  const hasMoved = seen !== undefined && !`${order},`.startsWith(`${seen},`)
  return hasMoved ? { pointerEvents: 'none' } : undefined
}
