import { View } from 'react-native'

import { RowButton } from './RowButton'

interface Props {
  /** Of the person who asks. */
  name: string
  /** The request to answer first: it alone has a bright button. */
  isFirst: boolean
  busy?: boolean
  onAnswer: (accepts: boolean) => unknown
}

/** The two answers to somebody who asks to be let in, for the end of their row. */
export function RequestAnswers({ name, isFirst, busy, onAnswer }: Props) {
  const answer = (label: string, accepts: boolean) => (
    <RowButton
      label={label}
      spoken={`${label} заявку: ${name}`}
      accent={accepts && isFirst}
      disabled={busy}
      onPress={() => onAnswer(accepts)}
    />
  )
  return (
    <View style={{ flexDirection: 'row', gap: 10 }}>
      {answer('Принять', true)}
      {answer('Отклонить', false)}
    </View>
  )
}
