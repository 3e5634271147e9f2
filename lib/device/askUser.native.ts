import { Alert } from 'react-native'

import type { Question } from './question'

/** Asks in a dialog of the system; true when the person confirms. */
export const askUser = ({ title, message, confirm, cancel = 'Отмена', danger }: Question): Promise<boolean> =>
  new Promise(resolve => {
    const buttons = [
      { text: cancel, style: 'cancel', onPress: () => resolve(false) },
      { text: confirm, style: danger ? 'destructive' : 'default', onPress: () => resolve(true) },
    ] as const
    Alert.alert(title, message, [...buttons], { cancelable: true, onDismiss: () => resolve(false) })
  })
