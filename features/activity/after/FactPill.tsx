/*
 * Draws a short text in an outlined pill that starts at the left edge and is as wide as its words,
 * not as its container.
 */
import { View } from 'react-native'

import { Text } from '@/ui/Text'
import { outlinedPill, TEXT, themedStyles } from '@/ui/theme'

/** A few of the host's numbers in one line. */
export function FactPill({ text }: { text: string }) {
  const styles = useStyles()
  return (
    <View style={styles.pill}>
      <Text style={styles.text}>{text}</Text>
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  pill: { ...outlinedPill(theme), alignSelf: 'flex-start', paddingVertical: 6, paddingHorizontal: 12 },
  text: TEXT.smallLabel(theme),
}))
