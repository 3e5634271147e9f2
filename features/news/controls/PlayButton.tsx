/*
 * Draws the round play button, whose label, glyph and busy mark all follow the audio state it is
 * given.
 */
import { Pressable } from '@/ui/Pressable'
import { DIMMED, outlinedPill, themedStyles, useTheme } from '@/ui/theme'

import { isBusy, type NewsAudioState } from '../player/playback'
import { PlayGlyph } from './PlayGlyph'

interface Props {
  audio: NewsAudioState
  size: number
  onPress: () => void
}

export function PlayButton({ audio, size, onPress }: Props) {
  const styles = useStyles()
  const { fillInk } = useTheme()
  // Busy changes the glyph to a spinner but does not disable the button, so `onPress` can still
  // come while the audio is being prepared.
  const busy = isBusy(audio)
  return (
    <Pressable
      label={audio.playing ? 'Пауза' : 'Продолжить'}
      aria-busy={busy}
      onPress={onPress}
      style={({ pressed }) => [styles.button, { width: size, height: size }, pressed && DIMMED]}
    >
      <PlayGlyph busy={busy} playing={audio.playing} size={size / 2} color={fillInk} />
    </Pressable>
  )
}

const useStyles = themedStyles(theme => ({
  button: { ...outlinedPill(theme), alignItems: 'center', justifyContent: 'center', backgroundColor: theme.fillStrong },
}))
