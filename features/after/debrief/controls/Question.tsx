/*
 * Puts a second-level heading above the children it is given, in one column with even gaps, so a
 * screen reader can move from question to question by heading.
 */
import type { ReactNode } from 'react'
import { View } from 'react-native'

import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

/** A small heading and what answers it. */
export function Question({ title, children }: { title: string; children: ReactNode }) {
  const styles = useStyles()
  return (
    <View style={styles.question}>
      <Text role="heading" level={2} style={styles.title}>
        {title}
      </Text>
      {children}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  question: { gap: 10, marginTop: 6 },
  title: TEXT.title(theme),
}))
