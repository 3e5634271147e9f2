import { Pressable } from '../Pressable'
import { Text } from '../Text'
import { DIMMED, outlinedPill, TEXT, themedStyles, Type } from '../theme'

interface Props {
  label: string
  /** Spoken in place of the label. */
  spoken?: string
  selected?: boolean
  disabled?: boolean
  onPress: () => void
  size?: 'md' | 'sm'
  testID?: string
}

/** One choice among several. */
export function Pill({ label, spoken = label, selected = false, disabled, onPress, size = 'md', testID }: Props) {
  const styles = useStyles()
  return (
    <Pressable
      label={spoken}
      disabled={disabled}
      aria-selected={selected}
      onPress={onPress}
      hitSlop={4}
      testID={testID}
      style={({ pressed }) => [styles.pill, styles[size], selected && styles.selected, pressed && DIMMED]}
    >
      <Text
        numberOfLines={1}
        style={[styles.label, size === 'sm' && styles.smallLabel, selected && styles.selectedLabel]}
      >
        {label}
      </Text>
    </Pressable>
  )
}

const useStyles = themedStyles(theme => ({
  pill: { ...outlinedPill(theme), maxWidth: '100%', backgroundColor: theme.surface },
  md: { paddingVertical: 8, paddingHorizontal: 14 },
  sm: { paddingVertical: 6, paddingHorizontal: 12 },
  selected: { backgroundColor: theme.ink },
  label: { ...TEXT.strong(theme), lineHeight: 18 },
  smallLabel: { fontSize: Type.body },
  selectedLabel: { color: theme.bg },
}))
