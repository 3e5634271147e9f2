import { View } from 'react-native'

import { Text } from '../Text'
import { outlinedPill, TEXT, themedStyles } from '../theme'

/** A short fact in a frame. It takes no press. */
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
