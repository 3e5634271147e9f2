import { isAvailableAsync, shareAsync } from 'expo-sharing'

/** Offers a local file to other apps and the phone's folders; false when this phone can't. */
export async function shareFile(uri: string, { dialogTitle }: { name: string; dialogTitle: string }): Promise<boolean> {
  if (!(await isAvailableAsync())) return false
  await shareAsync(uri, { dialogTitle })
  return true
}
