import { addClipboardListener, getStringAsync, hasStringAsync } from 'expo-clipboard'
import { AppState, Platform } from 'react-native'

/** The text on the clipboard, empty when there is none. */
export const readClipboard = async (): Promise<string> => ((await hasStringAsync()) ? getStringAsync() : '')

/** Calls the listener whenever something new may be on the clipboard. Gives the function that ends this. */
export function watchClipboard(listener: () => void): () => void {
  const subscriptions = [
    addClipboardListener(listener),
    AppState.addEventListener('change', state => state === 'active' && listener()),
  ]
  // Android opens the clipboard to the window with the focus only, which comes after "active". iOS has no such event.
  if (Platform.OS === 'android') subscriptions.push(AppState.addEventListener('focus', listener))
  return () => subscriptions.forEach(subscription => subscription.remove())
}
