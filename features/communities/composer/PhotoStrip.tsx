/*
 * Lays the attached photos out as small squares in wrapping rows, each with a cross that reports
 * the photo's `key` to the parent. It holds no state: a photo goes when the parent passes a list
 * without it.
 */
import { View } from 'react-native'

import { IconButton } from '@/ui/buttons/IconButton'
import type { FormPhoto } from '@/ui/photos/picking/formPhotos'
import { RemoteImage } from '@/ui/photos/RemoteImage'
import { outlinedCard, outlinedPill, themedStyles } from '@/ui/theme'

/** The photos that are attached to a post in the making. */
export function PhotoStrip({ photos, onRemove }: { photos: FormPhoto[]; onRemove: (key: string) => void }) {
  const styles = useStyles()
  // The fallback has the photo's own style, so a square keeps its size and place without its
  // picture.
  return (
    <View style={styles.strip}>
      {photos.map(({ key, url }) => (
        <View key={key}>
          <RemoteImage publicUrl={url} thumbWidth={192} style={styles.photo} fallback={<View style={styles.photo} />} />
          <IconButton icon="close" size={12} label="Убрать снимок" onPress={() => onRemove(key)} style={styles.cross} />
        </View>
      ))}
    </View>
  )
}

/**
 * The cross sticks out of its photo by 6, and the gap of 12 leaves another 6 before the next
 * photo.
 */
const useStyles = themedStyles(theme => ({
  strip: { flexDirection: 'row', flexWrap: 'wrap', gap: 12, paddingTop: 4, paddingHorizontal: 16 },
  photo: { ...outlinedCard(theme), width: 56, height: 56, borderRadius: 10, backgroundColor: theme.panel },
  cross: { ...outlinedPill(theme), position: 'absolute', top: -6, right: -6, padding: 3, backgroundColor: theme.bg },
}))
