/**
 * Shows what `pickDate` and `pickTime` ask for: iOS has no dialogs of its own for it. Every screen holds one, and that
 * of the screen in front answers: iOS shows no sheet from beneath a modal screen.
 */
import DateTimePicker from '@react-native-community/datetimepicker'
import { useState } from 'react'

import { useWhileFocused } from '@/lib/async/focus'
import { type PickQuestion, setQuestion, watchQuestions } from '@/lib/device/dialogs/iosPicker'

import { Button } from '../buttons/Button'
import { useTheme } from '../theme'
import { SheetFrame } from './SheetFrame'

export function IosPickerSheets() {
  const [question, show] = useState<PickQuestion | null>(null)
  useWhileFocused(() => watchQuestions(show))
  return (
    <SheetFrame
      visible={question !== null}
      title={question?.mode === 'time' ? 'Выберите время' : 'Выберите дату'}
      onClose={() => setQuestion(null)}
    >
      {question && <Picker key={question.mode} {...question} />}
    </SheetFrame>
  )
}

function Picker({ mode, value, minimumDate, answer }: PickQuestion) {
  const { scheme } = useTheme()
  // The wheel moves up to its earliest day without saying so.
  const [draft, setDraft] = useState(minimumDate && value < minimumDate ? minimumDate : value)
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
