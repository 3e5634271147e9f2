import { useRef, useState } from 'react'

import { addPromise, groupPromises, type PromiseGroup } from '@/lib/activities/after/debriefs'
import { notifyFailure } from '@/lib/client/problems'
import type { DebriefView, PromiseWrite } from '@/lib/records'
import { notify } from '@/ui/toast/toast'

import { removePromise } from '../promises/changes'

/** The promises of one meeting, written and removed at once, and the one that is being typed. */
export function useMeetingPromises({ activity, people, promises }: DebriefView) {
  const [written, setWritten] = useState(promises)
  // Removed ones are only hidden, so that one which the service keeps comes back in its place.
  const [hiddenIds, setHiddenIds] = useState<string[]>([])
  const present = people.map(({ id }) => id)
  const fresh: PromiseWrite = { direction: 'given', userIds: present.slice(0, 1), text: '' }
  const [typed = fresh, setDraft] = useState<PromiseWrite>()
  // Whoever is marked as absent meanwhile has no chip any more by which they could be taken out.
  const draft = { ...typed, userIds: typed.userIds.filter(id => present.includes(id)) }
  const isTyped = present.length > 0 && draft.text.trim() !== ''
  // «Готово» may be pressed right after the plus.
  const underWay = useRef<{ text: string; adding: Promise<boolean> }>(undefined)

  const send = async (text: string): Promise<boolean> => {
    if (draft.userIds.length === 0) {
      notify('Не записалось', 'Выберите хотя бы одного человека.')
      return false
    }
    try {
      const added = await addPromise(activity.id, { ...draft, text })
      setWritten(held => [...held, ...added])
      // The next one may have been begun meanwhile.
      setDraft(current => (current?.text === draft.text ? { ...current, text: '' } : current))
      return true
    } catch (error) {
      notifyFailure('Не записалось', error)
      return false
    }
  }

  /** Writes down what is typed. False when that has failed, and the text still stands there. */
  const add = async (): Promise<boolean> => {
    if (!isTyped) return true
    const text = draft.text.trim()
    if (underWay.current?.text !== text) underWay.current = { text, adding: send(text) }
    const { adding } = underWay.current
    const isAdded = await adding
    if (underWay.current?.adding === adding) underWay.current = undefined
    return isAdded
  }

  const remove = async (group: PromiseGroup) => {
    setHiddenIds(ids => [...ids, ...group.items.map(({ id }) => id)])
    const kept = await removePromise(group)
    setHiddenIds(ids => ids.filter(id => !kept.some(promise => promise.id === id)))
  }

  const groups = groupPromises(written.filter(({ id }) => !hiddenIds.includes(id)))
  return { groups, draft, setDraft, add, remove }
}

export type MeetingPromises = ReturnType<typeof useMeetingPromises>
