import { getBrightnessAsync, restoreSystemBrightnessAsync, setBrightnessAsync } from 'expo-brightness'
import { Platform } from 'react-native'

import { createQueue } from '../../async/inOrder'

/** A reading taken before the last restoring is through would be our own full brightness. */
const inOrder = createQueue()

/** Turns the screen up full until the returned function is called. Where there is no way back, it is left alone. */
export function brightenScreen(): () => void {
  const turnedUp = inOrder(turnUp)
  turnedUp.catch(() => {})
  return () => void inOrder(async () => (await turnedUp)()).catch(() => {})
}

/** Gives the way back. */
async function turnUp(): Promise<() => Promise<void>> {
  // Android only overrides the app's window, and its reading under adaptive brightness is not what the screen shows.
  const before = Platform.OS === 'android' ? undefined : await getBrightnessAsync()
  await setBrightnessAsync(1)
  return () => (before === undefined ? restoreSystemBrightnessAsync() : setBrightnessAsync(before))
}
