/*
 * Shows the photos of an activity in a strip that scrolls sideways, fed by the object that
 * `usePhotos` returns. Loading state and list are looked at separately: the state chooses the
 * message, while the tiles depend only on the list having something in it.
 */
import { nounsOf } from '@/lib/activities/rules'
import { isGoneOrClosed } from '@/lib/client/api'
import type { ActivityType } from '@/lib/records'
import { TextLink } from '@/ui/buttons/TextLink'
import { Section } from '@/ui/cards/Section'
import { SideScroll } from '@/ui/screen/SideScroll'
import { FailedRow } from '@/ui/states/FailedRow'
import { Text } from '@/ui/Text'
import { Fonts, themedStyles, Type } from '@/ui/theme'

import { PhotoTile } from './PhotoTile'
import type { Photos } from './usePhotos'

interface Props {
  photos: Photos
  type: ActivityType
  canAdd: boolean
  onOpen: (url: string) => void
}

/** The photos of the meeting, with a way to add one. */
export function PhotoStrip({ photos, type, canAdd, onOpen }: Props) {
  const styles = useStyles()
  const { list, state, error, retry, adding, add } = photos
  // A read that failed because the activity is gone or closed is explained, not offered for retry,
  // unless the viewer may add photos. "Пока нет фото" waits for the ready state, since an empty
  // list before that only means that nothing has been read yet.
  return (
    <Section
      title="Фото"
      right={canAdd && <TextLink label={adding ? 'Загрузка…' : '+ Добавить'} disabled={adding} onPress={add} />}
    >
      {state === 'failed' &&
        (isGoneOrClosed(error) && !canAdd ? (
          <Text style={styles.empty}>Фото видны только участникам.</Text>
        ) : (
          <FailedRow onRetry={retry} />
        ))}
      {state === 'ready' && list.length === 0 && (
        <Text style={styles.empty}>Пока нет фото {nounsOf(type).genitive}.</Text>
      )}
      {list.length > 0 && (
        <SideScroll style={styles.photos}>
          {list.map(photo => (
            <PhotoTile key={photo.id} photo={photo} width={84} onOpen={onOpen} />
          ))}
        </SideScroll>
      )}
    </Section>
  )
}

const useStyles = themedStyles(theme => ({
  empty: { fontFamily: Fonts.medium, fontSize: Type.body, color: theme.muted },
  photos: { gap: 8 },
}))
