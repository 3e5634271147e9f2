import { View } from 'react-native'

import { Text } from '../Text'
import { TEXT, themedStyles } from '../theme'

/** Stands in the place of a map that can't be shown. */
export function MapNotice({ children }: { children: string }) {
  const styles = useStyles()
  return (
    <View style={styles.place}>
      <Text style={styles.text}>{children}</Text>
      {/* Keeps the text off the centre, where screens put their own mark. */}
      <View style={styles.lowerPart} />
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  place: { flex: 1, justifyContent: 'center', paddingHorizontal: 24 },
  lowerPart: { height: '25%' },
  text: { ...TEXT.note(theme), textAlign: 'center' },
}))
