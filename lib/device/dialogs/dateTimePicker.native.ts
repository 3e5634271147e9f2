import { DateTimePickerAndroid } from '@react-native-community/datetimepicker'
import { Platform } from 'react-native'

import { type PickQuestion, setQuestion } from './iosPicker'

/** The picked day at the time of day of `value`; null when the person backs out. */
export const pickDate = (value: Date, earliest?: Date): Promise<Date | null> =>
  ask({ mode: 'date', value, minimumDate: earliest })

/** The day of `value` at the picked time; null when the person backs out. */
export const pickTime = (value: Date): Promise<Date | null> => ask({ mode: 'time', value })

const ask = (question: Omit<PickQuestion, 'answer'>): Promise<Date | null> =>
  new Promise((answer, fail) => {
    if (Platform.OS === 'ios') return setQuestion({ ...question, answer })
    DateTimePickerAndroid.open({
      ...question,
      is24Hour: true,
      onValueChange: (_event, date) => answer(date),
      onDismiss: () => answer(null),
      onError: fail,
    })
  })
