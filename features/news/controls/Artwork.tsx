/*
 * Draws a post's picture as an outlined square, or a play icon in the same square.
 */
import { View } from 'react-native'

import { Icon } from '@/ui/icons/Icon'
import { RemoteImage } from '@/ui/photos/RemoteImage'
import { outlinedCard, themedStyles, useTheme } from '@/ui/theme'

export function Artwork({ url, size }: { url?: string; size: number }) {
  const styles = useStyles()
  const { muted } = useTheme()
  const square = [styles.square, { width: size, height: size }]
  // Serves twice: for a post without a URL, and as the fallback handed to `RemoteImage`. Both
  // share `square`, so the layout around them keeps its size.
  const blank = (
    <View style={square}>
      <Icon name="play" size={16} color={muted} fill />
    </View>
  )
  return url ? <RemoteImage publicUrl={url} thumbWidth={160} fallback={blank} style={square} /> : blank
}

const useStyles = themedStyles(theme => ({
  square: {
    ...outlinedCard(theme),
    borderRadius: 10,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: theme.panel,
  },
}))
