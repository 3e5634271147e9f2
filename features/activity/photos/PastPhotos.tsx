/*
 * Shows up to three photos of an activity in a row, with a button to add one and a count of those
 * left out. It holds no state: loading, adding and opening are all in the hands of the parent,
 * which passes the results and the callbacks.
 */
import { View } from 'react-native'

import type { ActivityPhoto } from '@/lib/records'
import { Section } from '@/ui/cards/Section'
import { DashedPill } from '@/ui/pills/DashedPill'
import { FailedRow } from '@/ui/states/FailedRow'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { PhotoTile } from './PhotoTile'

/**
 * The row always has these three cells, filled or not, so a single photo keeps a third of the
 * width and does not stretch across.
 */
const PLACES = [0, 1, 2]

export interface PastPhotosProps {
  photos: ActivityPhoto[]
  /** Given when the photos could not be read. */
  onRetryPhotos?: () => unknown
  addingPhoto: boolean
  onAddPhoto: () => unknown
  onOpenPhoto: (url: string) => void
}

/** The first photos side by side; the others are a swipe away in the viewer. */
export function PastPhotos({ photos, onRetryPhotos, addingPhoto, onAddPhoto, onOpenPhoto }: PastPhotosProps) {
  const styles = useStyles()
  const add = <DashedPill label={addingPhoto ? 'Загрузка…' : 'Добавить'} disabled={addingPhoto} onPress={onAddPhoto} />
  // The retry row and the photos don't exclude each other, so photos already known stay visible
  // after a failed read. With 5 photos, 3 are drawn and the line below says "и ещё 2".
  return (
    <Section title="Фото" right={add}>
      {onRetryPhotos && <FailedRow onRetry={onRetryPhotos} />}
      {photos.length > 0 && (
        <View style={styles.row}>
          {PLACES.map(place => (
            <View key={place} style={styles.place}>
              {photos[place] && <PhotoTile photo={photos[place]} onOpen={onOpenPhoto} />}
            </View>
          ))}
        </View>
      )}
      {photos.length > PLACES.length && <Text style={styles.more}>и ещё {photos.length - PLACES.length}</Text>}
    </Section>
  )
}

const useStyles = themedStyles(theme => ({
  row: { flexDirection: 'row', gap: 8 },
  place: { flex: 1 },
  more: TEXT.hint(theme),
}))
