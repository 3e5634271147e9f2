/*
 * Draws the mini player for one of two subjects: the post that is loaded, or a queued one offered
 * while nothing is. That choice decides the subtitle, what the play button does and whether there
 * is a seek line. The seek line reports the second under the finger back here, so the subtitle can
 * show it during a drag. Pressing the text or the playlist button only calls `onOpen`.
 */
import { useState } from 'react'
import { View } from 'react-native'

import { dotted } from '@/lib/text/dotted'
import { IconButton } from '@/ui/buttons/IconButton'
import { CountBadge } from '@/ui/pills/CountBadge'
import { Pressable } from '@/ui/Pressable'
import { Text } from '@/ui/Text'
import { DIMMED, Fonts, SHAPE, TEXT, themedStyles } from '@/ui/theme'

import { notifyListenFailure, playFromQueue } from '../player/engine'
import { useNewsAudio } from '../player/playback'
import { togglePlaying } from '../player/playlist'
import { useFromProgress } from '../player/progress'
import { nextInQueue, useNewsQueue } from '../player/queue'
import { playbackClock } from '../player/texts'
import { Artwork } from './Artwork'
import { LINE_HIT, NewsScrubber } from './NewsScrubber'
import { PlayButton } from './PlayButton'

/** The loaded post, or else the playlist's first that is not heard yet. */
export function PlayerBar({ clearance, onOpen }: { clearance: number; onOpen: () => void }) {
  const styles = useStyles()
  const audio = useNewsAudio()
  const queue = useNewsQueue()
  // When `nextInQueue` finds nothing, the first in the queue is offered instead, so a playlist
  // heard to its end still has a bar.
  const head = useFromProgress(() => nextInQueue(null)) ?? queue[0]
  // The setter goes to the scrubber as it is. A new arrow function at each render would rerun the
  // scrubber's cleanup, which reports null and would wipe the preview in mid-drag.
  const [preview, setPreview] = useState<number | null>(null)
  const { position, duration } = audio
  // Set only while no post is loaded. Below, it stands for "nothing to seek in" too.
  const offer = audio.id ? undefined : head
  const meta = audio.meta ?? offer?.meta
  // With nothing loaded and an empty queue there is no bar. This has to stay below the hooks,
  // which must run at each render.
  if (!meta) return null

  // False until the duration is known, which leaves the source as the other part of the subtitle.
  // With the finger at 90 of 240 seconds it reads "1:30 из 4:00".
  const times = duration > 0 && `${playbackClock(preview ?? position)} из ${playbackClock(duration)}`
  // An offered post has to be started from the queue, which may fail and then tells the user. A
  // loaded one is just paused or resumed.
  const play = () => (offer ? void playFromQueue(offer.id).catch(notifyListenFailure) : togglePlaying())
  // The line's touch area needs room below: beyond the window it would make a browser's page scroll.
  return (
    <View testID="news-mini-player" style={[styles.bar, { paddingBottom: Math.max(clearance, LINE_HIT / 2) }]}>
      <View style={styles.row}>
        <Pressable
          label={`${meta.title}. Открыть плеер и плейлист`}
          onPress={onOpen}
          style={({ pressed }) => [styles.info, pressed && DIMMED]}
        >
          <Artwork url={meta.artworkUrl} size={40} />
          <View style={styles.texts}>
            <Text numberOfLines={1} style={styles.title}>
              {meta.title}
            </Text>
            <Text numberOfLines={1} style={[styles.subtitle, preview !== null && styles.previewed]}>
              {offer ? `Плейлист · ${queue.length}` : dotted(times, meta.source)}
            </Text>
          </View>
        </Pressable>
        <PlayButton audio={audio} size={44} onPress={play} />
        <View>
          <IconButton
            icon="playlist"
            label={`Плейлист, материалов: ${queue.length}`}
            onPress={onOpen}
            style={styles.list}
          />
          {queue.length > 1 && <CountBadge count={queue.length} exact style={styles.count} />}
        </View>
      </View>
      {!offer && (
        <NewsScrubber key={audio.id} variant="line" position={position} duration={duration} onPreview={setPreview} />
      )}
    </View>
  )
}

/**
 * The touch area of the line ends 9 below it, within the bottom padding of at least 12. The count
 * takes no touches, so a press on it reaches the playlist button that it overlaps.
 */
const useStyles = themedStyles(theme => ({
  bar: {
    borderTopWidth: SHAPE.borderWidth,
    borderColor: theme.line,
    backgroundColor: theme.surface,
  },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingTop: LINE_HIT / 2,
    paddingBottom: 6,
    paddingHorizontal: 16,
  },
  info: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 10 },
  texts: { flex: 1 },
  title: TEXT.label(theme),
  subtitle: { ...TEXT.caption(theme), fontFamily: Fonts.regular },
  previewed: { fontFamily: Fonts.semiBold, color: theme.ink },
  list: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  count: { position: 'absolute', top: -4, right: -4, pointerEvents: 'none' },
}))
