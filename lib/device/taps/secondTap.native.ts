import { type AdmitPress, DOUBLE_TAP_MS, DOUBLE_TAP_REACH } from './doubleTap'

let last: { control: object; x: number; y: number; at: number } | undefined

/** Turns down a tap on the spot of the last one, when another control is there by now. */
export const admitPress: AdmitPress = (event, control) => {
  const { pageX: x = 0, pageY: y = 0, timestamp: at = 0 } = event?.nativeEvent ?? {}
  // A press by a screen reader or a keyboard has no spot.
  if (x === 0 && y === 0) return true

  // The touch's own time: drawing what the first tap did may have held the second one up.
  const isSecondTap = last && at - last.at < DOUBLE_TAP_MS && Math.hypot(x - last.x, y - last.y) < DOUBLE_TAP_REACH
  if (isSecondTap && last?.control !== control) return false
  last = { control, x, y, at }
  return true
}
