import { type DimensionValue, View } from 'react-native'

import { themedStyles } from '@/ui/theme'

import { useWeekStyles } from './styles'

type Bar = [width: DimensionValue, height: number]

/** Blocks with the look of a meeting of one's own and of a day, filled with bars in place of texts. */
const BARS = {
  card: [
    ['40%', 14],
    ['75%', 24],
    ['60%', 14],
    ['35%', 28],
  ],
  panel: [
    ['30%', 14],
    ['65%', 20],
    ['45%', 14],
  ],
} satisfies Record<string, Bar[]>

/** Holds the place of the week plan while it loads. */
export function WeekSkeleton() {
  const styles = useStyles()
  return (
    <View testID="feed-skeleton" role="progressbar" aria-label="Загрузка" style={styles.blocks}>
      <Block look="card" />
      <Block look="panel" />
      <Block look="panel" />
    </View>
  )
}

function Block({ look }: { look: keyof typeof BARS }) {
  const week = useWeekStyles()
  const styles = useStyles()
  return (
    <View style={week[look]}>
      {BARS[look].map(([width, height]) => (
        <View key={width} style={[styles.bar, { width, height }]} />
      ))}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  blocks: { gap: 14 },
  bar: { borderRadius: 7, backgroundColor: theme.line, opacity: 0.12 },
}))
