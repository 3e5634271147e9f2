/** Changes to a promise as people see it, which may be several records. Each tells of its own failure. */
import { deletePromise, type PromiseGroup, setPromiseStatus } from '@/lib/activities/debriefs'
import { notifyFailure } from '@/lib/client/problems'
import type { MeetingPromise, PromiseStatus } from '@/lib/records'

/** Gives whether all of it is closed now. */
export async function closePromise({ items }: PromiseGroup, status: PromiseStatus): Promise<boolean> {
  try {
    for (const item of items) if (item.status === 'pending') await setPromiseStatus(item.id, status)
    return true
  } catch (error) {
    notifyFailure('Не получилось', error)
    return false
  }
}

/** Gives the records that are still there. */
export async function removePromise({ items }: PromiseGroup): Promise<MeetingPromise[]> {
  const outcomes = await Promise.allSettled(items.map(({ id }) => deletePromise(id)))
  const kept = items.filter((_, index) => outcomes[index]?.status === 'rejected')
  if (kept.length > 0) notifyFailure('Не удалось убрать запись')
  return kept
}
