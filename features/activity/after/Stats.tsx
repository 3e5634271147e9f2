import { View } from 'react-native'

import { Text } from '@/ui/Text'
import { outlinedCard, TEXT, themedStyles } from '@/ui/theme'

interface Props {
  stats: [label: string, value: string | number][]
  /** Each in a frame of its own. */
  framed?: boolean
}

/** Big numbers over small labels, sharing one row equally. */
export function Stats({ stats, framed = false }: Props) {
  const styles = useStyles()
  return (
    <View style={[styles.row, framed ? styles.apart : styles.wide]}>
      {stats.map(([label, value]) => (
        <View
          key={label}
          accessible
          role="group"
          aria-label={`${label}: ${value}`}
          style={[styles.stat, framed && styles.framed]}
        >
          <Text style={styles.value}>{value}</Text>
          <Text numberOfLines={2} style={styles.label}>
            {label}
          </Text>
        </View>
      ))}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  row: { flexDirection: 'row' },
  apart: { gap: 8 },
  // Borrows from the card's padding: on a narrow phone a long label would break in the middle of its word.
  wide: { marginHorizontal: -10 },
  stat: { flex: 1, alignItems: 'center' },
  framed: { ...outlinedCard(theme), paddingVertical: 10 },
  value: TEXT.cardTitle(theme),
  label: { ...TEXT.caption(theme), textAlign: 'center' },
}))
