/** Shows what `pickDate` and `pickTime` ask for: iOS has no dialogs of its own for it. */
import DateTimePicker from '@react-native-community/datetimepicker'
import { useState, useSyncExternalStore } from 'react'

import { openQuestion, type PickQuestion, setQuestion, subscribeQuestion } from '@/lib/device/iosPicker'

import { Button } from '../buttons/Button'
import { SheetFrame } from './SheetFrame'
import { useTheme } from '../theme'

export function IosPickerSheets() {
  const question = useSyncExternalStore(subscribeQuestion, openQuestion)
  return (
    <SheetFrame
      visible={question !== null}
      title={question?.mode === 'time' ? 'Выберите время' : 'Выберите дату'}
      onClose={() => setQuestion(null)}
    >
      {question && <Picker {...question} />}
    </SheetFrame>
  )
}

function Picker({ mode, value, minimumDate, answer }: PickQuestion) {
  const { scheme } = useTheme()
  const [draft, setDraft] = useState(value)
  const confirm = () => {
    answer(draft)
    setQuestion(null)
  }
  return (
    <>
      <DateTimePicker
        mode={mode}
        display="spinner"
        locale="ru-RU"
        themeVariant={scheme}
        value={draft}
        minimumDate={minimumDate}
        onValueChange={(_event, date) => setDraft(date)}
      />
      <Button label="Готово" onPress={confirm} />
    </>
  )
}
