import type { StyleProp, ViewStyle } from 'react-native'

import { Pressable, type PressableProps } from '../Pressable'
import { PRESSED, raisedCard, themedStyles } from '../theme'

interface Props extends Omit<PressableProps, 'style'> {
  /** Padding and layout, and whatever differs from `raisedCard`. */
  style?: StyleProp<ViewStyle>
}

/** A raised card that is pressed as a whole and sinks under the finger. */
export function PressableCard({ style, ...pressable }: Props) {
  const styles = useStyles()
  return <Pressable {...pressable} style={({ pressed }) => [styles.card, style, pressed && PRESSED]} />
}

const useStyles = themedStyles(theme => ({ card: raisedCard(theme) }))
