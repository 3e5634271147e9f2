import { setStringAsync } from 'expo-clipboard'

/** Puts a text on the clipboard and tells whether that worked. */
export const copyText = (text: string): Promise<boolean> => setStringAsync(text).catch(() => false)
