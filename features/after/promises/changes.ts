/** Changes to a promise as people see it, which may be several records. Each tells of its own failure. */
import { deletePromise, type PromiseGroup, setPromiseStatus } from '@/lib/activities/debriefs'
import { succeeds } from '@/lib/async/succeeds'
import { notifyFailure } from '@/lib/client/problems'
import type { MeetingPromise, PromiseStatus } from '@/lib/records'

export async function closePromise({ items }: PromiseGroup, status: PromiseStatus): Promise<void> {
  try {
    for (const item of items) if (item.status === 'pending') await setPromiseStatus(item.id, status)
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
