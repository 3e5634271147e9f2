/*
 * Draws a checkbox and its sentence as one pressable row, so a press on the words works like one
 * on the box. It holds no state: a press hands the opposite of on to onChange, and the tick
 * changes once the caller passes the new value.
 */
import { View } from 'react-native'

import { Icon } from '@/ui/icons/Icon'
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { DIMMED, outlinedCard, TEXT, themedStyles, useTheme } from '@/ui/theme'

/** A small box to tick, and its sentence. */
export function CheckRow({ label, on, onChange }: { label: string; on: boolean; onChange: (on: boolean) => void }) {
  const styles = useStyles()
  const { bg } = useTheme()
  return (
    <Pressable
      role="checkbox"
      label={label}
      aria-checked={on}
      onPress={() => onChange(!on)}
      style={({ pressed }) => [styles.row, pressed && DIMMED]}
    >
      <View style={[styles.box, on && styles.ticked]}>
        {on && <Icon name="check" size={14} strokeWidth={3.5} color={bg} />}
      </View>
      <Text style={styles.label}>{label}</Text>
    </Pressable>
  )
}

/**
 * The row is at least 44 high, which keeps the touch target larger than the box of 22 by 22.
 */
const useStyles = themedStyles(theme => ({
  row: { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 44 },
  box: {
    ...outlinedCard(theme),
    width: 22,
    height: 22,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 6,
  },
  ticked: { backgroundColor: theme.ink },
  label: { ...TEXT.body(theme), flex: 1 },
}))
