/** One of a row of choices on an `InkCard`. */
import { Pressable } from '../Pressable'
import { Text } from '../Text'
import { SHAPE, TEXT, themedStyles } from '../theme'

interface InkPillProps {
  label: string
  /**
   * Comes from the parent, as the pill keeps no state: a press changes nothing here until the
   * parent passes a new value.
   */
  on?: boolean
  onPress?: () => void
  testID?: string
}

export function InkPill({ label, on, onPress, testID }: InkPillProps) {
  const styles = useStyles()
  return (
    <Pressable
      label={label}
      aria-selected={on}
      testID={testID}
      onPress={onPress}
      style={[styles.pill, on && styles.on]}
    >
      <Text style={[styles.label, on && styles.onLabel]} numberOfLines={1}>
        {label}
      </Text>
    </Pressable>
  )
}

/**
 * Selecting swaps the two colours: `bg` moves from the label to the fill, and the label turns to
 * `ink`. `flex: 1` gives pills in a row equal widths, so a long label is cut to one line.
 */
const useStyles = themedStyles(theme => ({
  pill: {
    flex: 1,
    alignItems: 'center',
    paddingVertical: 10,
    paddingHorizontal: 6,
    borderRadius: SHAPE.radiusPill,
    borderWidth: SHAPE.borderWidth,
    borderColor: theme.bg,
    outlineColor: theme.bg,
  },
  on: { backgroundColor: theme.bg },
  label: { ...TEXT.smallLabel(theme), color: theme.bg },
  onLabel: { color: theme.ink },
}))
