/*
 * Draws a pressable row with a label and a forward arrow, used for the links on both the eve page
 * and the running meeting's page. The caller decides where a press leads.
 */
import { ForwardIcon } from '@/ui/icons/ForwardIcon'
import { Pressable, type PressableProps } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { DIMMED, TEXT, themedStyles, useTheme } from '@/ui/theme'

/** One line of a list of ways onward. */
export function LinkRow({ label, onPress }: { label: string; onPress: PressableProps['onPress'] }) {
  const styles = useStyles()
  const { ink } = useTheme()
  return (
    <Pressable label={label} onPress={onPress} style={({ pressed }) => [styles.row, pressed && DIMMED]}>
      <Text style={styles.label}>{label}</Text>
      <ForwardIcon color={ink} />
    </Pressable>
  )
}

/**
 * `minHeight` lets the row grow with a label of several lines, and `flex: 1` on the label pushes
 * the arrow to the far edge.
 */
const useStyles = themedStyles(theme => ({
  row: {
    minHeight: 50,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingVertical: 8,
    borderBottomWidth: 1,
    borderColor: theme.line,
  },
  label: { ...TEXT.strong(theme), flex: 1 },
}))
