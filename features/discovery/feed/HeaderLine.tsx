import { View } from 'react-native'

import { SHAPE, themedStyles } from '@/ui/theme'

/** Sets the header off from content that has been scrolled under it. */
export function HeaderLine({ visible }: { visible: boolean }) {
  const styles = useStyles()
  return <View style={[styles.line, visible && styles.visible]} />
}

const useStyles = themedStyles(theme => ({
  line: { height: SHAPE.borderWidth },
  visible: { backgroundColor: theme.line },
}))
