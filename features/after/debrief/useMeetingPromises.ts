import { useState } from 'react'

import { addPromise, groupPromises, type PromiseGroup } from '@/lib/activities/after/debriefs'
import { succeeds } from '@/lib/async/succeeds'
import { notifyFailure } from '@/lib/client/problems'
import type { DebriefView, PromiseWrite } from '@/lib/records'

import { removePromise } from '../promises/changes'

/** The promises of one meeting, written and removed at once. */
export function useMeetingPromises({ activity, promises }: DebriefView) {
  const [written, setWritten] = useState(promises)
  // Removed ones are only hidden, so that one which the service keeps comes back in its place.
  const [hiddenIds, setHiddenIds] = useState<string[]>([])

  /** Tells whether it is written down. */
  const add = (promise: PromiseWrite): Promise<boolean> =>
    succeeds(
      addPromise(activity.id, promise).then(added => setWritten(held => [...held, ...added])),
      error => notifyFailure('Не записалось', error),
    )

  const remove = async (group: PromiseGroup) => {
    setHiddenIds(ids => [...ids, ...group.items.map(({ id }) => id)])
    const kept = await removePromise(group)
    setHiddenIds(ids => ids.filter(id => !kept.some(promise => promise.id === id)))
  }

  const groups = groupPromises(written.filter(({ id }) => !hiddenIds.includes(id)))
  return { groups, add, remove }
}

export type MeetingPromises = ReturnType<typeof useMeetingPromises>
