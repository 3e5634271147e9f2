/*
 * Draws a short text on a rounded panel that is only as wide as its words: `alignSelf` keeps a
 * column from stretching it and puts it in the middle.
 */
import { View } from 'react-native'

import { Text } from '../Text'
import { SHAPE, TEXT, themedStyles } from '../theme'

/** A remark between messages: a day, the end of a meeting. */
export function CenteredPill({ text }: { text: string }) {
  const styles = useStyles()
  return (
    <View style={styles.pill}>
      <Text style={styles.text}>{text}</Text>
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  pill: {
    alignSelf: 'center',
    marginVertical: 8,
    paddingVertical: 4,
    paddingHorizontal: 12,
    borderRadius: SHAPE.radiusPill,
    backgroundColor: theme.panel,
  },
  text: TEXT.caption(theme),
}))
