import { StyleSheet, View } from 'react-native'

import { SHAPE } from '@/ui/theme'

/** Equal bars in a row, each filled or only outlined. The words beside them say the same. */
export function Bars({ filled, color }: { filled: boolean[]; color: string }) {
  return (
    <View style={styles.row}>
      {filled.map((isFilled, place) => (
        <View key={place} style={[styles.bar, { borderColor: color }, isFilled && { backgroundColor: color }]} />
      ))}
    </View>
  )
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 5 },
  bar: { flex: 1, height: 10, borderRadius: SHAPE.radiusPill, borderWidth: SHAPE.borderWidth },
})
