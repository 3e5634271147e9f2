import type { ReactNode } from 'react'
import { ScrollView, View } from 'react-native'

import { Text } from '@/ui/Text'
import { raisedCard, TEXT, themedStyles } from '@/ui/theme'

interface Props {
  title: string
  /** Quiet lines under it; empty ones are left out. */
  lines?: string[]
  /** Gives way where the map is low, and scrolls instead. */
  shrinks?: boolean
  children?: ReactNode
}

/** A few words laid over the map. */
export function MapCard({ title, lines = [], shrinks = false, children }: Props) {
  const styles = useStyles()
  const words = (
    <View style={styles.words}>
      <Text style={styles.title}>{title}</Text>
      {lines.filter(Boolean).map(line => (
        <Text key={line} style={styles.line}>
          {line}
        </Text>
      ))}
      {children}
    </View>
  )
  return (
    <View style={[styles.card, shrinks && styles.shrinking]}>
      {shrinks ? (
        <ScrollView tabIndex={0} style={styles.scroll}>
          {words}
        </ScrollView>
      ) : (
        words
      )}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  card: { ...raisedCard(theme), maxWidth: '100%' },
  // Beside the other card where both have room, else below it.
  shrinking: { flexGrow: 1, flexBasis: 260, maxHeight: '90%' },
  scroll: { flexGrow: 0 },
  words: { gap: 2, paddingVertical: 9, paddingHorizontal: 14 },
  title: TEXT.smallLabel(theme),
  line: TEXT.caption(theme),
}))
