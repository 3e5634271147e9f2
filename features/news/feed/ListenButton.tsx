/*
 * Starts, pauses or queues the audio of a post from its card. The label, glyph and colour are
 * worked out from the player's state, the stored progress and the playlist item, while listenNews
 * decides what a press does. useJob keeps the button disabled until that work is over and reports
 * its failure.
 */
import { delay } from '@/lib/async/waiting'
import { DOUBLE_TAP_MS } from '@/lib/device/taps/doubleTap'
import type { NewsItem } from '@/lib/records'
import { presetStyle } from '@/ui/buttons/actionPreset'
import { Button } from '@/ui/buttons/Button'
import { useTheme } from '@/ui/theme'
import { notify } from '@/ui/toast/toast'

import { PlayGlyph } from '../controls/PlayGlyph'
import { LISTEN_FAILED } from '../player/engine'
import { isBusy, useAudioOf } from '../player/playback'
import { listenNews } from '../player/playlist'
import { useNewsProgress } from '../player/progress'
import { useQueueItem } from '../player/queue'
import { listenLabel } from '../player/texts'
import { useCardButton } from './useCardButton'
import { useJob } from './useJob'

export function ListenButton({ post }: { post: NewsItem }) {
  const theme = useTheme()
  const cardButton = useCardButton()
  const { id, title, audioUrl } = post
  const audio = useAudioOf(id)
  const heard = useNewsProgress(id)
  const item = useQueueItem(id)
  const [isPressed, run] = useJob(LISTEN_FAILED)

  const listen = async () => {
    const outcome = await listenNews(id, { title, source: post.sourceName, artworkUrl: post.photos[0] }, audioUrl)
    // Other outcomes end the job here and free the button at once; a queued post goes on to the
    // toast and the wait, during which isPressed still holds.
    if (outcome !== 'queued') return
    notify('В плейлисте', 'Зазвучит после текущего.')
    // The next press plays it at once, and the second half of a double tap would break off what is playing.
    await delay(DOUBLE_TAP_MS)
  }

  const label = listenLabel({ audio, heard, item }, isPressed)
  // The player's word comes first, then the playlist item's, and the press itself counts when
  // neither knows the post.
  const busy = audio ? isBusy(audio) : item ? item.status === 'loading' : isPressed
  // Stored progress is enough for the primary look, even when the post has no audioUrl.
  const isVoiced = !!(audio || audioUrl || item?.url || heard)
  return (
    <Button
      variant={isVoiced ? 'primary' : 'secondary'}
      label={label}
      accessibilityLabel={`${label}: ${title}`}
      left={<PlayGlyph busy={busy} playing={!!audio?.playing} size={16} color={isVoiced ? theme.btnInk : theme.ink} />}
      disabled={isPressed}
      onPress={() => run(listen)}
      style={[presetStyle({ size: 'sm', grow: true }), cardButton]}
    />
  )
}
