/*
 * Draws grey bars of fixed sizes under the page's top bar, and tells screen readers that something
 * is loading.
 */
import { type DimensionValue, View } from 'react-native'

import { Screen } from '@/ui/screen/Screen'
import { themedStyles } from '@/ui/theme'

import { TopBar } from './TopBar'

/**
 * The heights double as React keys below, so no two bars may share one; widths may repeat, as 100%
 * does.
 */
const BARS: { width: DimensionValue; height: number }[] = [
  { width: '70%', height: 30 },
  { width: '55%', height: 14 },
  { width: '100%', height: 68 },
  { width: '85%', height: 20 },
  { width: '100%', height: 120 },
]

/** Holds the page's place until the activity is there. */
export function PageSkeleton({ asPane }: { asPane: boolean }) {
  const styles = useStyles()
  return (
    <Screen header={<TopBar asPane={asPane} />}>
      <View testID="activity-skeleton" role="progressbar" aria-label="Загрузка" style={styles.bars}>
        {BARS.map(size => (
          <View key={size.height} style={[styles.bar, size]} />
        ))}
      </View>
    </Screen>
  )
}

/**
 * Sets no size for a bar: that comes from BARS, merged after this style.
 */
const useStyles = themedStyles(theme => ({
  bars: { gap: 16, paddingTop: 10, paddingHorizontal: 20 },
  bar: { borderRadius: 12, backgroundColor: theme.line, opacity: 0.1 },
}))
