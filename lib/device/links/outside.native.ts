import { openURL } from 'expo-linking'
import { openBrowserAsync } from 'expo-web-browser'

export async function openOutside(url: string): Promise<void> {
  await openURL(url)
}

export async function openAboveApp(url: string): Promise<void> {
  await openBrowserAsync(url)
}

/** The system knows which app takes the file. */
export const openRemoteFile = (url: string, _name: string): Promise<void> => openOutside(url)
