import type { ReactNode } from 'react'
import { View } from 'react-native'

import { Text } from '../Text'
import { TEXT, themedStyles } from '../theme'

interface Props {
  title: string
  /** At the right end of the heading's line. */
  right?: ReactNode
  children?: ReactNode
}

/** A part of the page under a heading of its own. */
export function Section({ title, right, children }: Props) {
  const styles = useStyles()
  return (
    <View style={styles.section}>
      <View style={styles.head}>
        <Text role="heading" level={2} style={styles.title}>
          {title}
        </Text>
        {right}
      </View>
      {children}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  section: { gap: 10, marginTop: 10 },
  head: { flexDirection: 'row', alignItems: 'baseline', justifyContent: 'space-between', gap: 12 },
  title: { ...TEXT.cardTitle(theme), flexShrink: 1, letterSpacing: -0.3 },
}))
