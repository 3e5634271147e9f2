/** What the user does to the playlist. */
import { watchSession } from '@/lib/account/deviceWipe'

import { isLoaded, isNearEnd, pauseNews, playFromQueue, resumeNews, stopNews } from './engine'
import { getNewsAudio, type NewsMeta } from './playback'
import { editQueue, ensureQueue, getNewsQueue, patchItem, queueIndex, queueItem, queueWithout } from './queue'
import { prepareNext } from './voicing'

type Listening = 'paused' | 'resumed' | 'playing' | 'queued'

export function togglePlaying(): Listening {
  if (getNewsAudio().playing) {
    pauseNews()
    return 'paused'
  }
  resumeNews()
  return 'resumed'
}

/** The button on a post's card. A new post waits for the one that is loaded; one of the playlist plays at once. */
export async function listenNews(id: string, meta: NewsMeta, url?: string): Promise<Listening> {
  const isSameSession = watchSession()
  await ensureQueue()
  if (!isSameSession()) return 'paused'
  if (isLoaded(id)) return togglePlaying()

  const known = queueItem(id)
  if (!known) editQueue([...getNewsQueue(), { id, meta, url, status: url ? 'ready' : 'pending' }])
  // After a failure the card's URL may be the very file that is broken: the service is asked again.
  else if (url && !known.url && known.status !== 'failed') patchItem(id, { url, status: 'ready' })

  const loadedId = getNewsAudio().id
  if (known || !loadedId) {
    await playFromQueue(id)
    return 'playing'
  }
  if (isNearEnd()) prepareNext(loadedId)
  return 'queued'
}

/** The item that followed a playing one takes its place, heard or not. */
export function removeFromQueue(id: string): void {
  const index = queueIndex(id)
  if (index < 0) return
  const audio = getNewsAudio()
  if (audio.id === id) stopNews()
  editQueue(queueWithout(id))
  const follower = getNewsQueue()[index]
  if (audio.id === id && audio.playing && follower) playFromQueue(follower.id).catch(() => {})
}

export function moveInQueue(id: string, step: -1 | 1): void {
  const item = queueItem(id)
  const target = queueIndex(id) + step
  if (!item || !getNewsQueue()[target]) return
  const others = queueWithout(id)
  editQueue([...others.slice(0, target), item, ...others.slice(target)])
}

export function clearQueue(): void {
  stopNews()
  editQueue([])
}
