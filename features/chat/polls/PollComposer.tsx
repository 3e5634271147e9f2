/** The sheet in which a poll is written. */
import { useState } from 'react'
import { ScrollView, useWindowDimensions, View } from 'react-native'

import { useBusy } from '@/lib/async/useBusy'
import type { PollWrite } from '@/lib/records'
import { IconButton } from '@/ui/buttons/IconButton'
import { PrimaryAction } from '@/ui/buttons/PrimaryAction'
import { ToggleRow } from '@/ui/choices/ToggleRow'
import { Editable } from '@/ui/fields/Editable'
import { fieldBox, FramedInput, InputFrame } from '@/ui/fields/InputFrame'
import { SheetLayer } from '@/ui/sheets/SheetLayer'
import { SheetPanel } from '@/ui/sheets/SheetPanel'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles, WORDS_AND_BUTTON } from '@/ui/theme'

import { AnswerFields } from './AnswerFields'
import { pollFrom } from './pollRules'

interface FormProps {
  onClose: () => void
  /** Hides the sheet when the poll is made, and says by itself when it is not: the form stays as it is then. */
  onCreate: (poll: PollWrite) => Promise<void>
}

/**
 * Keeps `visible` for the layer and passes the rest on to the form. Tapping beside the sheet is
 * ignored, so a stray touch doesn't throw away a half-written poll.
 */
export function PollComposer({ visible, ...form }: FormProps & { visible: boolean }) {
  return (
    <SheetLayer visible={visible} label="Голосование" onClose={form.onClose} ignoresTapBeside animation="slide">
      <PollForm {...form} />
    </SheetLayer>
  )
}

/** Is made anew, and empty, at each opening. */
function PollForm({ onClose, onCreate }: FormProps) {
  const styles = useStyles()
  const { height } = useWindowDimensions()
  const [question, setQuestion] = useState('')
  // Two empty fields are the least that a poll may have, so `AnswerFields` shows no remove buttons
  // at first.
  const [answers, setAnswers] = useState(['', ''])
  const [multiple, setMultiple] = useState(false)
  const [isCreating, whileCreating] = useBusy()
  // Worked out anew at each render and null until the form is complete, which is what disables the
  // button. Answers ['Сегодня ', '', 'Завтра'] give the two options Сегодня and Завтра, while
  // ['Сегодня', ' '] leave one and so give null. Empty fields therefore don't stop a poll that has
  // enough answers without them.
  const poll = pollFrom(question, answers, multiple)

  // Does nothing while `poll` is null. Otherwise it sends the poll as it stood at this render; the
  // fields below are busy until the sending ends, so the form can't come to differ from what was
  // sent.
  const create = () => poll && whileCreating(() => onCreate(poll))

  // A plain function and not a component: a component defined in here would be a new type at each
  // render, and React would mount its text anew each time.
  const renderTitle = (title: string) => (
    <Text role="heading" level={2} style={styles.group}>
      {title}
    </Text>
  )

  // The sheet grows with its content up to 92 per cent of the window: 736 in a window 800 high.
  // Beneath it stays the device's inset, or 12 where that is smaller. The top row is outside both
  // the scrolled part and `Editable`, so the form can be closed from there even while a poll is
  // being made.
  return (
    <SheetPanel handle={4} bottomSpace={inset => Math.max(inset, 12)} style={{ maxHeight: height * 0.92 }}>
      <View style={styles.row}>
        <IconButton icon="close" size={24} label="Отменить" onPress={onClose} />
        <Text role="heading" style={styles.title}>
          Голосование
        </Text>
        <PrimaryAction
          size="sm"
          label="Создать"
          accessibilityLabel="Создать голосование"
          disabled={!poll}
          loading={isCreating}
          onPress={create}
        />
      </View>
      <ScrollView keyboardShouldPersistTaps="handled" style={styles.scroll}>
        <Editable busy={isCreating} style={styles.body}>
          {renderTitle('Вопрос')}
          <InputFrame style={styles.questionField}>
            <FramedInput
              multiline
              aria-label="Вопрос"
              placeholder="О чём спрашиваем?"
              maxLength={300}
              value={question}
              onChangeText={setQuestion}
              style={styles.question}
            />
          </InputFrame>
          {renderTitle('Варианты ответа')}
          <AnswerFields answers={answers} onChange={setAnswers} />
          {renderTitle('Настройки')}
          <ToggleRow
            title="Несколько ответов"
            hint="Можно отметить больше одного варианта"
            value={multiple}
            onChange={setMultiple}
          />
          <Text style={styles.hint}>
            Кто за что проголосовал, не покажут никому — ни участникам, ни автору. Видно только, сколько голосов у
            каждого варианта.
          </Text>
        </Editable>
      </ScrollView>
    </SheetPanel>
  )
}

const useStyles = themedStyles(theme => ({
  row: { ...WORDS_AND_BUTTON, columnGap: 12, rowGap: 4 },
  title: { ...TEXT.cardTitle(theme), flex: 1, minWidth: 136 },
  // The shadows of the fields need room inside what scrolls.
  scroll: { marginHorizontal: -16 },
  body: { gap: 10, paddingHorizontal: 16, paddingBottom: 12 },
  group: { ...TEXT.sectionTitle(theme), marginTop: 8 },
  questionField: { ...fieldBox(theme), height: 'auto' },
  question: { maxHeight: 120, paddingVertical: 13 },
  hint: TEXT.hint(theme),
}))
