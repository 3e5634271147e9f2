import type { ReactNode } from 'react'
import { View } from 'react-native'

import { Text } from '@/ui/Text'
import { Fonts, themedStyles, Type } from '@/ui/theme'

interface Props {
  title: string
  /** At the right end of the heading's line. */
  right?: ReactNode
  children: ReactNode
}

/** A part of the page under a heading of its own. */
export function Section({ title, right, children }: Props) {
  const styles = useStyles()
  return (
    <View style={styles.section}>
      <View style={styles.head}>
        <Text role="heading" style={styles.title}>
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
  title: { flexShrink: 1, fontFamily: Fonts.black, fontSize: Type.card, letterSpacing: -0.3, color: theme.ink },
}))
