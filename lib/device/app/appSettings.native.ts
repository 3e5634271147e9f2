import { Linking } from 'react-native'

/** Opens the app's own page in the phone's settings, where permissions are given and taken back. */
export const openAppSettings = (): Promise<void> => Linking.openSettings()

/** The system has stopped showing its question about a refused permission: only the settings are left. */
export const needsSettings = (permission: { canAskAgain: boolean }): boolean => !permission.canAskAgain
