/** The answers of a new poll: between two and twelve fields, with the return key leading from each to the next. */
import { useRef } from 'react'
import { type TextInput, View } from 'react-native'

import { IconButton } from '@/ui/buttons/IconButton'
import { fieldBox, FramedInput, InputFrame } from '@/ui/fields/InputFrame'
import { Icon } from '@/ui/icons/Icon'
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { DIMMED, TEXT, themedStyles, useTheme } from '@/ui/theme'

import { answersHint, MAX_ANSWERS, MIN_ANSWERS } from './pollRules'

/**
 * Holds no text itself: each change hands a whole new array to `onChange`, built from the
 * `answers` of this render. Rows are keyed by position, so after a removal the later texts move up
 * into the fields that remain and the last row goes.
 */
export function AnswerFields({ answers, onChange }: { answers: string[]; onChange: (answers: string[]) => void }) {
  const styles = useStyles()
  const { ink } = useTheme()
  // Filled by position as fields mount. React calls the ref with null when a field goes, so a slot
  // past the end can hold null, hence the `?.` at each use.
  const inputs = useRef<(TextInput | null)[]>([])
  const hasRoom = answers.length < MAX_ANSWERS

  const add = () => {
    // The button is gone at twelve answers, but the return key in the last field still calls this.
    if (!hasRoom) return
    onChange([...answers, ''])
    // The new field exists only after the parent has drawn the longer list, so the focus waits for
    // a frame. `answers` is still the old array here, which makes its length the new field's
    // position: with three answers, the fourth field is at 3.
    requestAnimationFrame(() => inputs.current[answers.length]?.focus())
  }

  return (
    <>
      {answers.map((answer, index) => (
        <View key={index} style={styles.row}>
          <InputFrame style={styles.field}>
            <FramedInput
              ref={input => void (inputs.current[index] = input)}
              aria-label={`Ответ ${index + 1}`}
              placeholder={`Ответ ${index + 1}`}
              maxLength={100}
              returnKeyType="next"
              blurOnSubmit={false}
              value={answer}
              onChangeText={text => onChange(answers.map((other, at) => (at === index ? text : other)))}
              onSubmitEditing={index === answers.length - 1 ? add : () => inputs.current[index + 1]?.focus()}
            />
          </InputFrame>
          {answers.length > MIN_ANSWERS && (
            <IconButton
              // The second half of a double tap must not meet it again, with the next answer beside it.
              key={answers.length}
              icon="close"
              size={18}
              label={`Убрать ответ ${index + 1}`}
              onPress={() => onChange(answers.filter((_, at) => at !== index))}
            />
          )}
        </View>
      ))}
      {hasRoom && (
        <Pressable label="Добавить ответ" onPress={add} style={({ pressed }) => [styles.add, pressed && DIMMED]}>
          <Icon name="plus" size={18} color={ink} />
          <Text style={styles.addLabel}>Добавить ответ</Text>
        </Pressable>
      )}
      <Text style={styles.hint}>{answersHint(answers.length)}</Text>
    </>
  )
}

const useStyles = themedStyles(theme => ({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  field: { ...fieldBox(theme), flex: 1, height: 48 },
  add: { alignSelf: 'flex-start', flexDirection: 'row', alignItems: 'center', gap: 8, paddingVertical: 8 },
  addLabel: TEXT.strong(theme),
  hint: TEXT.hint(theme),
}))
