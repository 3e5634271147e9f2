/*
 * Draws a photo as a square that hands its full address to the parent when pressed. The picture
 * inside prefers the smaller version and falls back to a plain icon.
 */
import { type DimensionValue, View } from 'react-native'

import type { ActivityPhoto } from '@/lib/records'
import { Icon } from '@/ui/icons/Icon'
import { RemoteImage } from '@/ui/photos/RemoteImage'
import { Pressable } from '@/ui/Pressable'
import { SHAPE, themedStyles, useTheme } from '@/ui/theme'

interface Props {
  photo: ActivityPhoto
  width?: DimensionValue
  onOpen: (url: string) => void
}

/** A square thumbnail that opens its photo. */
export function PhotoTile({ photo: { url, thumbUrl }, width = '100%', onOpen }: Props) {
  const styles = useStyles()
  const { muted } = useTheme()
  // In place of the picture's own retry: here a press opens the photo.
  const missing = (
    <View style={[styles.photo, styles.missing]}>
      <Icon name="image" size={24} color={muted} />
    </View>
  )
  // A long press does the same as a short one, so holding a finger on the tile is not lost. The
  // tile shows `thumbUrl` if there is one, but `onOpen` gets `url` in either case. The width sets
  // the size, and the ratio of 1 makes the height follow.
  return (
    <Pressable
      label="Открыть фото"
      onPress={() => onOpen(url)}
      onLongPress={() => onOpen(url)}
      delayLongPress={280}
      style={{ width, aspectRatio: 1 }}
    >
      <RemoteImage publicUrl={thumbUrl ?? url} thumbWidth={252} style={styles.photo} fallback={missing} />
    </Pressable>
  )
}

const useStyles = themedStyles(theme => ({
  photo: {
    width: '100%',
    height: '100%',
    borderRadius: SHAPE.radiusField,
    borderWidth: SHAPE.borderWidth,
    borderColor: theme.line,
  },
  missing: { alignItems: 'center', justifyContent: 'center', backgroundColor: theme.panel },
}))
