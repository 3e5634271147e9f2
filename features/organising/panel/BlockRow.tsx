/*
 * Draws a pressable row with a label, a text and a word for the action. The value decides three
 * things together: which text stands there, in which style, and whether the action reads
 * 'Изменить' or 'Добавить'.
 */
import { View } from 'react-native'

import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { DIMMED, outlinedRow, TEXT, themedStyles } from '@/ui/theme'

interface Props {
  label: string
  /**
   * An empty string counts as missing, just like null, because the row tests for truthiness.
   */
  value?: string | null
  /** Stands in place of a missing value. */
  hint?: string
  onPress: () => void
}

/** One setting of the activity, pressed to change it. */
export function BlockRow({ label, value, hint, onPress }: Props) {
  const styles = useStyles()
  // The text is cut after three lines, the hint as well as the value.
  return (
    <Pressable label={null} onPress={onPress} style={({ pressed }) => [styles.row, pressed && DIMMED]}>
      <View style={styles.words}>
        <Text style={styles.label}>{label}</Text>
        <Text numberOfLines={3} style={value ? styles.value : styles.hint}>
          {value || hint}
        </Text>
      </View>
      <Text style={styles.action}>{value ? 'Изменить' : 'Добавить'}</Text>
    </Pressable>
  )
}

const useStyles = themedStyles(theme => ({
  row: outlinedRow(theme),
  words: { flex: 1, gap: 2 },
  label: TEXT.sectionTitle(theme),
  value: TEXT.body(theme),
  hint: TEXT.note(theme),
  action: TEXT.label(theme),
}))
