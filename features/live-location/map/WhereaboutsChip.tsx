/*
 * Draws one person as a chip that can be pressed only when their row has a position. The row comes
 * in ready made, and selection is held by the parent, which hears of a press through onPress.
 */
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { DIMMED, outlinedCard, TEXT, themedStyles } from '@/ui/theme'

import type { PersonRow } from './rules'
import { whereaboutsText } from './texts'

interface Props {
  row: PersonRow
  isSelected: boolean
  onPress: () => void
}

/** A person, and how near and how lately they were seen. */
export function WhereaboutsChip({ row, isSelected, onPress }: Props) {
  const styles = useStyles()
  // Later styles win: a selected chip without a position takes its background from filled, not
  // idle, and DIMMED comes last so that it shows on both.
  return (
    <Pressable
      label={null}
      aria-selected={isSelected}
      disabled={!row.position}
      onPress={onPress}
      style={({ pressed }) => [
        styles.chip,
        !row.position && styles.idle,
        isSelected && styles.filled,
        pressed && DIMMED,
      ]}
    >
      <Text style={[styles.name, isSelected && styles.onFill]}>{row.person.name}</Text>
      <Text style={[styles.whereabouts, isSelected && styles.onFill]}>{whereaboutsText(row)}</Text>
    </Pressable>
  )
}

const useStyles = themedStyles(theme => ({
  chip: { ...outlinedCard(theme), paddingVertical: 8, paddingHorizontal: 14, outlineOffset: -6 },
  idle: { borderColor: theme.panel, backgroundColor: theme.panel },
  filled: { backgroundColor: theme.ink, outlineColor: theme.bg },
  name: TEXT.label(theme),
  whereabouts: TEXT.caption(theme),
  onFill: { color: theme.bg },
}))
