/*
 * Sets the scrubber above a row with skip back, play or pause, and skip forward, all acting on the
 * one loaded post.
 */
import { StyleSheet, View } from 'react-native'

import { TextLink } from '@/ui/buttons/TextLink'

import { SKIP_SEC, skipNews } from '../player/engine'
import { useNewsAudio } from '../player/playback'
import { togglePlaying } from '../player/playlist'
import { NewsScrubber } from './NewsScrubber'
import { PlayButton } from './PlayButton'

/** The full controls of the loaded post. */
export function NowPlaying() {
  const audio = useNewsAudio()
  // The scrubber is keyed by the post: when the next one loads, it mounts anew, and a drag begun
  // on the old post cannot seek in the new one.
  return (
    <View>
      <NewsScrubber key={audio.id} position={audio.position} duration={audio.duration} />
      <View style={styles.controls}>
        <TextLink label={`−${SKIP_SEC}`} spoken={`Назад на ${SKIP_SEC} секунд`} onPress={() => skipNews(-SKIP_SEC)} />
        <PlayButton audio={audio} size={56} onPress={togglePlaying} />
        <TextLink label={`+${SKIP_SEC}`} spoken={`Вперёд на ${SKIP_SEC} секунд`} onPress={() => skipNews(SKIP_SEC)} />
      </View>
    </View>
  )
}

const styles = StyleSheet.create({
  controls: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 36, paddingVertical: 4 },
})
