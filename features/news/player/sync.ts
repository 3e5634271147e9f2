/** Brings in what the user did on other devices, so that listening goes on here where it stopped there. */
import { watchSession } from '@/lib/account/deviceWipe'
import { WEEK_MS } from '@/lib/durations'

import { release, seekNews } from './engine'
import { getNewsAudio } from './playback'
import { ensureProgress, isResumable, lastHeardAt, takeListens } from './progress'
import { ensureQueue, mergeQueue, pendingItem, queueWithout, setQueue } from './queue'
import { type PostListen, remote } from './remote'

const RESUME_WITHIN_MS = WEEK_MS

/** Never rejects; syncs may overlap. */
export async function syncListens(): Promise<void> {
  if (!remote.sync) return
  const isSameSession = watchSession()
  const [listens, queue] = await Promise.allSettled([
    remote.sync.pull(),
    remote.sync.pullQueue(),
    ensureProgress(),
    ensureQueue(),
  ])
  if (!isSameSession()) return
  if (queue.status === 'fulfilled') mergeQueue(queue.value, getNewsAudio().id)
  if (listens.status === 'fulfilled') mergeListens(listens.value)
}

function mergeListens(listens: PostListen[]): void {
  const audio = getNewsAudio()
  if (audio.playing) return takeListens(listens.filter(({ id }) => id !== audio.id))

  const knownUntil = lastHeardAt()
  takeListens(listens)
  const left = listens.find(listen => isResumable(listen) && Date.now() - listen.heardAt < RESUME_WITHIN_MS)
  if (!left || left.heardAt <= knownUntil) return
  if (left.id === audio.id) return seekNews(left.position)
  release()
  setQueue([pendingItem(left), ...queueWithout(left.id)])
}
