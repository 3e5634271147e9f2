import { type StyleProp, View, type ViewStyle } from 'react-native'

import { SHAPE, themedStyles } from '../theme'

interface Props {
  /** The current step, from 0. */
  index: number
  total: number
  /** Thin segments, pale where the way lies ahead, instead of framed ones. */
  slim?: boolean
  style?: StyleProp<ViewStyle>
}

/** One segment a step, filled up to the current one. */
export function StepBar({ index, total, slim = false, style }: Props) {
  const styles = useStyles()
  const [segment, ahead] = slim ? [styles.slim, styles.pale] : [styles.framed, styles.empty]
  return (
    <View
      accessible
      role="progressbar"
      aria-label={`Шаг ${index + 1} из ${total}`}
      style={[styles.bar, { gap: slim ? 3 : 5 }, style]}
    >
      {Array.from({ length: total }, (_, place) => (
        <View key={place} style={[styles.segment, segment, place > index && ahead]} />
      ))}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  bar: { flexDirection: 'row' },
  segment: { flex: 1, borderRadius: SHAPE.radiusPill, backgroundColor: theme.ink },
  framed: { height: 8, borderWidth: SHAPE.borderWidth, borderColor: theme.line },
  empty: { backgroundColor: theme.surface },
  slim: { height: 6 },
  pale: { opacity: 0.16 },
}))
