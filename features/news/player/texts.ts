/** What the cards and the player say about a post's listening. */
import { minutesAndSeconds } from '@/lib/text/format'

import { isBusy, type NewsAudioState } from './playback'
import { type Heard, isResumable } from './progress'
import type { NewsQueueItem } from './queue'
import { VOICING_FAILED } from './voicing'

/** What the player knows of one post. */
interface Standing {
  /** Only while the player holds this post. */
  audio: NewsAudioState | null
  heard: Heard | null
  item?: NewsQueueItem
}

export const playbackClock = (seconds: number): string => minutesAndSeconds(Math.max(0, Math.floor(seconds) || 0))

const timeLeft = ({ position, duration }: Omit<Heard, 'done'>): string => playbackClock(duration - position)

function heardText(heard: Heard | null): string | null {
  if (heard?.done) return 'Прослушано'
  return heard && isResumable(heard) ? `Осталось ${timeLeft(heard)}` : null
}

export function heardBadge({ audio, heard }: Standing): string | null {
  if (!audio) return heardText(heard)
  return audio.duration > 0 ? `Звучит · осталось ${timeLeft(audio)}` : 'Звучит'
}

export function listenLabel({ audio, heard, item }: Standing, isPressed: boolean): string {
  if (audio) return isBusy(audio) ? 'Загрузка' : audio.playing ? 'Пауза' : 'Продолжить'
  if (item?.status === 'loading') return 'Готовится'
  if (item) return item.status === 'failed' ? 'Повторить' : 'В плейлисте'
  if (isPressed) return 'Загрузка'
  return isResumable(heard) ? 'Продолжить' : 'Прослушать'
}

export function rowStatus({ audio, heard, item }: Required<Standing>): string {
  if (audio) return isBusy(audio) ? 'Загрузка' : audio.playing ? 'Звучит' : 'Пауза'
  if (item.status === 'loading') return 'Готовится'
  if (item.status === 'failed') return item.error || VOICING_FAILED
  return heardText(heard) ?? (item.url ? 'Готово' : 'В очереди')
}
