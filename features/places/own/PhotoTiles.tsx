/*
 * Draws a wrapping grid with one tile per uploaded photo and, after them, a tile that starts
 * adding another. The state belongs to the form's uploads: the grid reads their list and calls
 * back into it, to remove a photo by its key or to add one. While `uploading` is set, the last
 * tile shows a spinner and takes no presses.
 */
import { View } from 'react-native'

import { Icon } from '@/ui/icons/Icon'
import { RemoteImage } from '@/ui/photos/RemoteImage'
import { Pressable } from '@/ui/Pressable'
import { Spinner } from '@/ui/states/Spinner'
import { PhotoCount } from '@/ui/states/Spoken'
import { DIMMED, outlinedCard, outlinedPill, themedStyles, useTheme } from '@/ui/theme'

import { OWN_PLACE_PHOTO_MAX } from './placeForm'
import type { PlaceForm } from './usePlaceForm'

/** The photos that have arrived, and the tile that adds the next one. */
export function PhotoTiles({
  photos: { photos, urls, uploading, remove },
  addPhoto,
}: Pick<PlaceForm, 'photos' | 'addPhoto'>) {
  const styles = useStyles()
  const { ink } = useTheme()
  // An entry without a url gets no tile and does not count towards the limit: with five arrived
  // and a sixth under way the adding tile is still drawn, and it goes once the sixth has its url.
  const arrived = photos.filter(({ url }) => url)
  return (
    <View style={styles.grid}>
      <PhotoCount of={urls} uploading={uploading} />
      {arrived.map(({ key, url }) => (
        <View key={key}>
          <RemoteImage publicUrl={url} style={styles.tile} />
          <Pressable label="Убрать снимок" hitSlop={8} onPress={() => remove(key)} style={styles.remove}>
            <Icon name="close" size={14} color={ink} />
          </Pressable>
        </View>
      ))}
      {arrived.length < OWN_PLACE_PHOTO_MAX && (
        <Pressable
          label="Добавить фото"
          disabled={uploading}
          onPress={addPhoto}
          style={({ pressed }) => [styles.tile, styles.add, pressed && DIMMED]}
        >
          {uploading ? <Spinner tone="ink" /> : <Icon name="camera" size={24} color={ink} />}
        </Pressable>
      )}
    </View>
  )
}

const useStyles = themedStyles(theme => ({
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  tile: { ...outlinedCard(theme), width: 96, height: 96 },
  add: { alignItems: 'center', justifyContent: 'center', borderStyle: 'dashed' },
  remove: { ...outlinedPill(theme), position: 'absolute', top: 6, right: 6, padding: 4, backgroundColor: theme.bg },
}))
