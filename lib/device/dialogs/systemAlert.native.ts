import { Alert } from 'react-native'

import type { Choices } from './question'

export const showSystemAlert = <Value>({
  title,
  message,
  choices,
  cancel = 'Отмена',
}: Choices<Value>): Promise<Value | null> =>
  new Promise(resolve => {
    const backOut = () => resolve(null)
    const buttons = choices.map(
      ({ label, value, danger }) =>
        ({ text: label, style: danger ? 'destructive' : 'default', onPress: () => resolve(value) }) as const,
    )
    Alert.alert(title, message, [{ text: cancel, style: 'cancel', onPress: backOut }, ...buttons], {
      cancelable: true,
      onDismiss: backOut,
    })
  })
