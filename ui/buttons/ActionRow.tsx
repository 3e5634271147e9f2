/*
 * A pressable row whose one label is both shown and spoken. The press event stops here, but what
 * `onPress` returns goes on to `Pressable`, which ignores further presses while a returned promise
 * is pending.
 */
import { Icon, type IconName } from '../icons/Icon'
import { Pressable } from '../Pressable'
import { Text } from '../Text'
import { DIMMED, outlinedCard, TEXT, themedStyles, useTheme } from '../theme'

interface Props {
  icon: IconName
  label: string
  /** For the row that opens a small form. */
  dashed?: boolean
  onPress: () => unknown
}

/** A quiet action among fields or rows, in words beside an icon. */
export function ActionRow({ icon, label, dashed = false, onPress }: Props) {
  const styles = useStyles()
  const { ink } = useTheme()
  return (
    <Pressable
      label={label}
      onPress={() => onPress()}
      style={({ pressed }) => [styles.row, dashed && styles.dashed, pressed && DIMMED]}
    >
      <Icon name={icon} size={18} color={ink} />
      <Text style={styles.label}>{label}</Text>
    </Pressable>
  )
}

/**
 * Order matters in `dashed`: its border style follows the spread of the card outline so as to
 * replace it, and as it comes after `row` in the style list, its height of 52 wins over 44.
 */
const useStyles = themedStyles(theme => ({
  row: { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 44 },
  dashed: { ...outlinedCard(theme), justifyContent: 'center', minHeight: 52, borderStyle: 'dashed' },
  label: { ...TEXT.label(theme), flexShrink: 1 },
}))
