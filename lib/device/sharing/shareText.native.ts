import { Share } from 'react-native'

/** Opens the system's share sheet; closing it without sharing is no failure. */
export async function shareText(message: string): Promise<void> {
  await Share.share({ message })
}
