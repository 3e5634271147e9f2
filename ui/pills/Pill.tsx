import { Pressable, type PressableProps } from '../Pressable'
import { Text } from '../Text'
import { DIMMED, outlinedPill, TEXT, themedStyles, Type } from '../theme'

interface Props extends Pick<PressableProps, 'onPress' | 'disabled' | 'accessibilityHint' | 'testID'> {
  label: string
  /** Spoken in place of the label. */
  spoken?: string
  /** Left out where a press only does something: then there is nothing to be on or off. */
  selected?: boolean
  /** Stands out, as a selected one does. */
  filled?: boolean
  size?: 'md' | 'sm'
}

/** One choice among several. */
export function Pill({ label, spoken = label, selected, filled = selected, size = 'md', ...pressable }: Props) {
  const styles = useStyles()
  return (
    <Pressable
      {...pressable}
      label={spoken}
      aria-selected={selected}
      hitSlop={4}
      style={({ pressed }) => [styles.pill, styles[size], filled && styles.filled, pressed && DIMMED]}
    >
      <Text numberOfLines={1} style={[styles.label, size === 'sm' && styles.smallLabel, filled && styles.filledLabel]}>
        {label}
      </Text>
    </Pressable>
  )
}

const useStyles = themedStyles(theme => ({
  pill: { ...outlinedPill(theme), maxWidth: '100%', backgroundColor: theme.surface },
  md: { paddingVertical: 8, paddingHorizontal: 14 },
  sm: { paddingVertical: 6, paddingHorizontal: 12 },
  filled: { backgroundColor: theme.ink },
  label: { ...TEXT.strong(theme), lineHeight: 18 },
  smallLabel: { fontSize: Type.body },
  filledLabel: { color: theme.bg },
}))
