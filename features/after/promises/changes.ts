/** Changes to a promise as people see it, which may be several records. Each tells of its own failure. */
import { deletePromise, type PromiseGroup, setPromiseStatus } from '@/lib/activities/after/debriefs'
import { succeeds } from '@/lib/async/succeeds'
import { ApiError } from '@/lib/client/api'
import { notifyFailure } from '@/lib/client/problems'
import type { MeetingPromise, PromiseStatus } from '@/lib/records'

/** The other side was quicker: the next load shows how it was closed. */
function passClosed(error: unknown): void {
  if (!(error instanceof ApiError && error.code === 'PROMISE_CLOSED')) throw error
}

export async function closePromise({ items }: PromiseGroup, status: PromiseStatus): Promise<void> {
  try {
    for (const { id, status: known } of items) {
      if (known === 'pending') await setPromiseStatus(id, status).catch(passClosed)
    }
  } catch (error) {
    notifyFailure('Не получилось', error)
  }
}

/** Gives the records that are still there. */
export async function removePromise({ items }: PromiseGroup): Promise<MeetingPromise[]> {
  const areGone = await Promise.all(items.map(({ id }) => succeeds(deletePromise(id))))
  const kept = items.filter((_, index) => !areGone[index])
  if (kept.length > 0) notifyFailure('Не удалось убрать запись')
  return kept
}
