/*
 * Draws a fixed loading picture with no props or state of its own: a map area with a label and a
 * spinner, three grey bars, and two blank buttons in the bottom bar.
 */
import { View } from 'react-native'

import { BottomBar } from '@/ui/screen/BottomBar'
import { Spinner } from '@/ui/states/Spinner'
import { Text } from '@/ui/Text'
import { raisedPill, SHAPE, TEXT, themedStyles } from '@/ui/theme'

/** Holds the places of the map, the sheet and the dock until the first positions have come. */
export function MapSkeleton() {
  const styles = useStyles()
  // A fragment, so the parent lays out the three blocks itself. The map takes the height that the
  // other two leave.
  return (
    <>
      <View style={styles.map}>
        <View style={styles.pill}>
          <Text style={styles.label}>Загружаем карту</Text>
        </View>
        <Spinner />
      </View>
      <View style={styles.sheet}>
        {(['60%', '90%', '45%'] as const).map(width => (
          <View key={width} style={[styles.blank, { width, height: 18 }]} />
        ))}
      </View>
      <BottomBar style={styles.dock}>
        <View style={[styles.blank, styles.button]} />
        <View style={[styles.blank, styles.button]} />
      </BottomBar>
    </>
  )
}

/**
 * The sheet's height follows from its bars: three of 18, two gaps of 12 and a padding of 20 above
 * and below make 118, plus the border.
 */
const useStyles = themedStyles(theme => ({
  map: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 16, backgroundColor: theme.panel },
  pill: { ...raisedPill(theme), paddingVertical: 8, paddingHorizontal: 16 },
  label: TEXT.label(theme),
  sheet: { gap: 12, padding: 20, borderTopWidth: SHAPE.borderWidth, borderColor: theme.line },
  dock: { flexDirection: 'row' },
  blank: { borderRadius: SHAPE.radiusPill, backgroundColor: theme.panel },
  button: { flex: 1, height: 50 },
}))
