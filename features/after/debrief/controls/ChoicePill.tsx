/*
 * Draws one radio answer that fills with ink when chosen. It keeps no state and reports a press
 * even while on, which lets the caller treat a second press as taking the answer back.
 */
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { filledWithInk, PRESSED, raisedPill, TEXT, themedStyles } from '@/ui/theme'

/** One answer of a few. Takes an equal share of its row. */
export function ChoicePill({ label, on, onPress }: { label: string; on: boolean; onPress: () => void }) {
  const styles = useStyles()
  return (
    <Pressable
      role="radio"
      label={label}
      aria-checked={on}
      onPress={onPress}
      style={({ pressed }) => [styles.pill, on && styles.on, pressed && PRESSED]}
    >
      <Text style={[styles.label, on && styles.onLabel]}>{label}</Text>
    </Pressable>
  )
}

/**
 * The equal share comes from flex: 1, so it concerns width only while the parent lays its children
 * out in a row.
 */
const useStyles = themedStyles(theme => ({
  pill: { ...raisedPill(theme), flex: 1, alignItems: 'center', padding: 12 },
  on: filledWithInk(theme),
  label: TEXT.strong(theme),
  onLabel: { color: theme.bg },
}))
