import { Alert, Platform, ToastAndroid } from 'react-native'

import { toastText } from './toastText'

/** Reports a finished or failed action. The only toast of the app. */
export function notify(title: string, message?: string): void {
  if (Platform.OS === 'android') ToastAndroid.show(toastText(title, message), ToastAndroid.SHORT)
  // iOS has no toasts of its own.
  else Alert.alert(title, message)
}
