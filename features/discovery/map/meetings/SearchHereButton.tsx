/*
 * Floats a button over the map, below the safe area's top inset, and passes its press to the
 * caller.
 */
import { StyleSheet, View } from 'react-native'
import { useSafeAreaInsets } from 'react-native-safe-area-context'

import { useLayout } from '@/ui/screen/layout'

import { barEdges, SEARCH_HERE_TOP } from '../overlayLayout'
import { PillButton } from '../PillButton'

export function SearchHereButton({ onPress }: { onPress: () => void }) {
  const { top } = useSafeAreaInsets()
  const { wide } = useLayout()
  return (
    <View style={[styles.line, barEdges(wide), { top: top + SEARCH_HERE_TOP }]}>
      <PillButton label="Искать в этом районе" onPress={onPress} style={styles.button} />
    </View>
  )
}

/**
 * The line is wider than its button; box-none lets touches beside the button through to what lies
 * beneath.
 */
const styles = StyleSheet.create({
  line: { position: 'absolute', alignItems: 'center', pointerEvents: 'box-none' },
  button: { paddingVertical: 10, paddingHorizontal: 18 },
})
