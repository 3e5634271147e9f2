/*
 * A `RoundButton` preset with a slightly larger back icon that sinks when pressed, spoken as
 * «Назад» unless told otherwise.
 */
import type { StyleProp, ViewStyle } from 'react-native'

import { RoundButton } from './RoundButton'

interface Props {
  onPress: () => void
  /** What a screen reader says. */
  label?: string
  style?: StyleProp<ViewStyle>
}

export function BackButton({ onPress, label = 'Назад', style }: Props) {
  return <RoundButton icon="back" iconSize={24} label={label} onPress={onPress} sinks style={style} />
}
