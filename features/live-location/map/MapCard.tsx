import type { ReactNode } from 'react'
import { View } from 'react-native'

import { Text } from '@/ui/Text'
import { raisedCard, TEXT, themedStyles } from '@/ui/theme'

interface Props {
  title: string
  /** Quiet lines under it; empty ones are left out. */
  lines?: string[]
  children?: ReactNode
}

/** A few words laid over the map. */
export function MapCard({ title, lines = [], children }: Props) {
  const styles = useStyles()
  return (
    <View style={styles.card}>
      <Text style={styles.title}>{title}</Text>
      {lines.filter(Boolean).map(line => (
        <Text key={line} style={styles.line}>
          {line}
        </Text>
      ))}
      {children}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  card: { ...raisedCard(theme), maxWidth: '100%', gap: 2, paddingVertical: 9, paddingHorizontal: 14 },
  title: TEXT.smallLabel(theme),
  line: TEXT.caption(theme),
}))
