/*
 * Lays a small dot inside a disc over the middle of its parent by flexbox alone, so it needs
 * neither the size nor the region of the map.
 */
import { StyleSheet, View } from 'react-native'

import { SHAPE, themedStyles } from '@/ui/theme'

/** Stays over the centre of the map and lets touches through to it. */
export function CenterMark() {
  const styles = useStyles()
  return (
    <View style={[StyleSheet.absoluteFill, styles.centered]}>
      <View style={[styles.dot, styles.centered]}>
        <View style={styles.core} />
      </View>
    </View>
  )
}

/**
 * The core leaves a ring of 14 around itself: (40 - 12) / 2.
 */
const useStyles = themedStyles(theme => ({
  centered: { alignItems: 'center', justifyContent: 'center', pointerEvents: 'none' },
  dot: { width: 40, height: 40, borderRadius: SHAPE.radiusPill, backgroundColor: theme.ink },
  core: { width: 12, height: 12, borderRadius: SHAPE.radiusPill, backgroundColor: theme.bg },
}))
