/*
 * Draws options as radio rows, marks the one equal to `chosen`, and reports a press through
 * `onChoose` without keeping the choice itself. `ChoiceRow` supplies the words, the fill and the
 * press; the ring and the group around the rows are added here.
 */
import { View } from 'react-native'

import { outlinedPill, SHAPE, themedStyles } from '../theme'
import { ChoiceRow } from './ChoiceRow'

interface Props<Value> {
  /** What a screen reader calls the group. */
  label: string
  options: readonly { value: Value; title: string; hint: string }[]
  /**
   * A value that no option has leaves all the rows unmarked.
   */
  chosen: Value
  /**
   * Called for a press on the row that is already chosen as well.
   */
  onChoose: (value: Value) => void
}

/** One of a few options, each with a line of explanation. */
export function RadioRows<Value extends string>({ label, options, chosen, onChoose }: Props<Value>) {
  const styles = useStyles()
  return (
    <View role="radiogroup" aria-label={label} style={styles.rows}>
      {options.map(({ value, title, hint }) => {
        const isChosen = value === chosen
        return (
          <ChoiceRow
            key={value}
            role="radio"
            title={title}
            hint={hint}
            checked={isChosen}
            onPress={() => onChoose(value)}
            left={
              <View style={[styles.ring, isChosen && styles.chosenRing]}>
                {isChosen && <View style={styles.dot} />}
              </View>
            }
          />
        )
      })}
    </View>
  )
}

/**
 * The chosen ring and its dot take the background colour because `ChoiceRow` fills a chosen radio
 * row with ink. The dot has no size of its own: it fills what the ring's 22 leaves inside border
 * and padding.
 */
const useStyles = themedStyles(theme => ({
  rows: { gap: 8 },
  ring: { ...outlinedPill(theme), width: 22, height: 22, padding: 4 },
  chosenRing: { borderColor: theme.bg },
  dot: { flex: 1, borderRadius: SHAPE.radiusPill, backgroundColor: theme.bg },
}))
