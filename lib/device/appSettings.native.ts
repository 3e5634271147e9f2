import { Linking } from 'react-native'

/** Opens the app's own page in the phone's settings, where permissions are given and taken back. */
export const openAppSettings = (): Promise<void> => Linking.openSettings()
