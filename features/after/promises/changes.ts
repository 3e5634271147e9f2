/** Changes to a promise as people see it, which may be several records. Each tells of its own failure. */
import { deletePromise, type PromiseGroup, setPromiseStatus } from '@/lib/activities/after/debriefs'
import { succeeds } from '@/lib/async/succeeds'
import { ApiError, isRefusal } from '@/lib/client/api'
import { notifyFailure } from '@/lib/client/problems'
import type { MeetingPromise, PromiseStatus } from '@/lib/records'

/** The other side was quicker: the next load shows how it was closed. */
function passClosed(error: unknown): void {
  if (!(error instanceof ApiError && error.status === 409)) throw error
}

/** Tells whether the service has answered: if not, the list had better stay as the user knows it. */
export async function closePromise({ items }: PromiseGroup, status: PromiseStatus): Promise<boolean> {
  try {
    for (const { id, status: known } of items) {
      if (known === 'pending') await setPromiseStatus(id, status).catch(passClosed)
    }
    return true
  } catch (error) {
    notifyFailure('Не получилось', error)
    return isRefusal(error)
  }
}

/** Gives the records that are still there. */
export async function removePromise({ items }: PromiseGroup): Promise<MeetingPromise[]> {
  const areGone = await Promise.all(items.map(({ id }) => succeeds(deletePromise(id))))
  const kept = items.filter((_, index) => !areGone[index])
  if (kept.length > 0) notifyFailure('Не удалось убрать запись')
  return kept
}
