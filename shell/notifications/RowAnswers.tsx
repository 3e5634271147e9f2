import { View } from 'react-native'

import { RowButton } from '@/ui/buttons/RowButton'
import { Text } from '@/ui/Text'
import { Fonts, SHAPE, TEXT, themedStyles, Type } from '@/ui/theme'

import type { Answer, Choice } from './useAnswers'

interface Props {
  choices: Choice[]
  answer?: Answer
  /** Makes the first choice stand out. */
  highlighted: boolean
}

/** The answers to a notification, then what has come of them. */
export function RowAnswers({ choices, answer, highlighted }: Props) {
  const styles = useStyles()
  if (answer?.state === 'done') {
    return (
      <Text role="alert" style={[styles.place, styles.done]}>
        {answer.text}
      </Text>
    )
  }
  if (choices.length === 0) return null
  const isBusy = answer?.state === 'running'
  return (
    <View style={[styles.place, styles.answers]}>
      {choices.map(({ label, busyLabel = label, ...choice }, index) => (
        <RowButton
          key={label}
          {...choice}
          label={isBusy ? busyLabel : label}
          accent={highlighted && index === 0}
          disabled={isBusy || answer?.state === 'waiting'}
        />
      ))}
      {answer?.state === 'failed' && (
        <Text role="alert" style={styles.problem}>
          {answer.text}
        </Text>
      )}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  // Under the texts, beside the picture.
  place: { marginLeft: 56, pointerEvents: 'box-none' },
  answers: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  // As high as the buttons that it replaces: the next row's stay where they are.
  done: { ...TEXT.label(theme), lineHeight: 18, paddingVertical: 7 + SHAPE.borderWidth },
  problem: { width: '100%', fontFamily: Fonts.semiBold, fontSize: Type.label, color: theme.danger },
}))
