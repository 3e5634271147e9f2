/*
 * Shows the playlist in a sheet: the controls of the loaded post on top, then the queued rows or a
 * hint on how to fill the list. The queue and the audio come from the player's own hooks, while
 * the parent decides whether the sheet is open.
 */
import { FlatList } from 'react-native'

import { TextLink } from '@/ui/buttons/TextLink'
import { Text } from '@/ui/Text'
import { TEXT, themedStyles } from '@/ui/theme'

import { useHasAudio } from '../player/playback'
import { clearQueue } from '../player/playlist'
import { useNewsQueue } from '../player/queue'
import { NewsSheet } from './NewsSheet'
import { NowPlaying } from './NowPlaying'
import { PlaylistRow } from './PlaylistRow'

export function NewsPlaylist({ visible, onClose }: { visible: boolean; onClose: () => void }) {
  const styles = useStyles()
  const queue = useNewsQueue()
  // Independent of the queue, so the controls can stand above an empty list. With them the list
  // may be 360 high, without them 460.
  const hasAudio = useHasAudio()
  // Closes the sheet as well, since only the hint for an empty playlist would be left in it.
  const clear = () => {
    clearQueue()
    onClose()
  }
  return (
    <NewsSheet
      visible={visible}
      title={`Плейлист · ${queue.length}`}
      backdropLabel="Закрыть плейлист"
      onClose={onClose}
    >
      {hasAudio && <NowPlaying />}
      {queue.length === 0 ? (
        <Text style={styles.empty}>Нажмите «Прослушать» на карточке — материал попадёт сюда.</Text>
      ) : (
        <>
          <FlatList
            role="list"
            data={queue}
            renderItem={({ item, index }) => <PlaylistRow item={item} index={index} total={queue.length} />}
            style={{ maxHeight: hasAudio ? 360 : 460 }}
          />
          <TextLink
            label="Остановить и очистить плейлист"
            onPress={clear}
            style={styles.clear}
            textStyle={styles.clearText}
          />
        </>
      )}
    </NewsSheet>
  )
}

const useStyles = themedStyles(theme => ({
  empty: { ...TEXT.note(theme), paddingVertical: 24, textAlign: 'center' },
  clear: { alignSelf: 'center', paddingVertical: 6 },
  clearText: TEXT.detail(theme),
}))
