import type { AdmitPress } from './doubleTap'
import { shieldSpot } from './shieldSpot'

/** Every click counts: a second one never gets as far as another control. */
export const admitPress: AdmitPress = event => {
  const click: unknown = event?.nativeEvent
  const pressed: unknown = event?.currentTarget
  if (click instanceof MouseEvent && pressed instanceof Element) shieldSpot(click, pressed)
  return true
}
