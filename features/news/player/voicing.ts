/** Gets the playlist's items their sound files: one job for a post at a time. */
import { onDeviceWipe, watchSession } from '@/lib/account/deviceWipe'
import { isRefusal } from '@/lib/client/api'
import { problemMessage, ReadableError } from '@/lib/client/problems'

import { type NewsQueueItem, nextInQueue, patchItem, queueItem } from './queue'
import { remote } from './remote'

export const VOICING_FAILED = 'Не удалось озвучить'

const jobs = new Map<string, Promise<string>>()

onDeviceWipe(() => jobs.clear())

export async function resolveUrl({ id, url }: NewsQueueItem): Promise<string> {
  if (url) return url
  if (!remote.resolveUrl) throw new ReadableError('Озвучка недоступна')
  patchItem(id, { status: 'loading', error: undefined, isUnvoiceable: false })
  const running = jobs.get(id)
  if (running) return running

  const isSameSession = watchSession()
  const end = (outcome: Partial<NewsQueueItem>) => {
    if (!isSameSession()) return
    jobs.delete(id)
    patchItem(id, outcome)
  }
  const job = remote.resolveUrl(id)
  jobs.set(id, job)
  job.then(
    found => end({ status: 'ready', url: found }),
    error => {
      const isUnvoiceable = error instanceof ReadableError || isRefusal(error)
      end({ status: 'failed', error: problemMessage(error) || VOICING_FAILED, isUnvoiceable })
    },
  )
  return job
}

/** So that the item after this post can follow without a pause. One that can't be voiced shows that itself. */
export function prepareNext(id: string): void {
  const next = nextInQueue(id)
  if (next) resolveUrl(next).catch(() => queueItem(next.id)?.isUnvoiceable && prepareNext(id))
}
