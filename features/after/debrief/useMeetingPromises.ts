import { useState } from 'react'

import { addPromise, groupPromises, type PromiseGroup } from '@/lib/activities/after/debriefs'
import { useBusy } from '@/lib/async/useBusy'
import { notifyFailure } from '@/lib/client/problems'
import type { DebriefView, PromiseWrite } from '@/lib/records'

import { removePromise } from '../promises/changes'

/** The next promise, as far as it is filled in: it outlasts its step. One not begun yet is for the first person. */
type PromiseDraft = Omit<PromiseWrite, 'userIds'> & Partial<PromiseWrite>

/** The promises of one meeting, written and removed at once. */
export function useMeetingPromises({ activity, promises }: DebriefView) {
  const [written, setWritten] = useState(promises)
  const [draft, setDraft] = useState<PromiseDraft>({ direction: 'given', text: '' })
  const [adding, whileAdding] = useBusy()
  // Removed ones are only hidden, so that one which the service keeps comes back in its place.
  const [hiddenIds, setHiddenIds] = useState<string[]>([])

  const add = (userIds: string[]) =>
    whileAdding(async () => {
      const { direction, text } = draft
      try {
        const added = await addPromise(activity.id, { direction, userIds, text: text.trim() })
        setWritten(held => [...held, ...added])
        // The next one may have been begun meanwhile.
        setDraft(held => (held.text === text ? { ...held, text: '' } : held))
      } catch (error) {
        notifyFailure('Не записалось', error)
      }
    })

  const remove = async (group: PromiseGroup) => {
    setHiddenIds(ids => [...ids, ...group.items.map(({ id }) => id)])
    const kept = await removePromise(group)
    setHiddenIds(ids => ids.filter(id => !kept.some(promise => promise.id === id)))
  }

  const groups = groupPromises(written.filter(({ id }) => !hiddenIds.includes(id)))
  return { groups, draft, setDraft, adding, add, remove }
}

export type MeetingPromises = ReturnType<typeof useMeetingPromises>
