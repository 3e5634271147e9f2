import { getBrightnessAsync, restoreSystemBrightnessAsync, setBrightnessAsync } from 'expo-brightness'

import { createQueue } from '../async/inOrder'

/** A reading taken before the last restoring is through would be our own full brightness. */
const inOrder = createQueue()

/** Turns the screen up full until the answered function is called. One whose brightness can't be read is left alone. */
export function brightenScreen(): () => void {
  let before: number | undefined

  const turnUp = async () => {
    before = await getBrightnessAsync()
    await setBrightnessAsync(1)
  }
  const restore = async () => {
    if (before === undefined) return
    await setBrightnessAsync(before)
    // Android would hold the window at that value, deaf to the system's slider.
    await restoreSystemBrightnessAsync()
  }

  inOrder(turnUp).catch(() => {})
  return () => void inOrder(restore).catch(() => {})
}
