/** One list, and what its authors do to its places: write notes, take one out. */
import { useRef, useState } from 'react'

import { createQueue } from '@/lib/async/inOrder'
import { useLoad } from '@/lib/async/useLoad'
import { isNotFound } from '@/lib/client/api'
import { notifyFailure, notifyRefusal } from '@/lib/client/problems'
import { askUser } from '@/lib/device/dialogs/askUser'
import { getPlaceList, removeFromList, setItemNote } from '@/lib/places/lists'
import type { PlaceListItem } from '@/lib/records'

interface WrittenNote {
  note: string | null
  failed?: boolean
}

export function usePlaceList(id: string) {
  const [inOrder] = useState(createQueue)
  const [leavingIds, setLeavingIds] = useState<string[]>([])
  const takenOut = useRef(new Set<string>())
  /** By place, over what was loaded: those on their way, and until the next load those that failed. */
  const [written, setWritten] = useState<ReadonlyMap<string, WrittenNote>>(new Map())
  const loaded = useLoad(() => getPlaceList(id), [id], {
    onFocus: true,
    once: true,
    onLoaded: () => setWritten(notes => new Map([...notes].filter(([, { failed }]) => !failed))),
  })
  const changeItems = (change: (items: PlaceListItem[]) => PlaceListItem[]) =>
    loaded.update(shown => ({ ...shown, items: change(shown.items) }))

  const sendNote = async (itemId: string, note: string | null) => {
    // A place that is taken out hands over its open note as it goes.
    if (takenOut.current.has(itemId)) return
    await setItemNote(id, itemId, note)
    changeItems(items => items.map(item => (item.id === itemId ? { ...item, note } : item)))
  }

  const saveNote = (itemId: string, text: string) => {
    const note = text.trim() || null
    if (note === (items.find(item => item.id === itemId)?.note || null) && !written.get(itemId)?.failed) return
    const mine: WrittenNote = { note }
    const settle = (failed: boolean) =>
      setWritten(notes => {
        if (notes.get(itemId) !== mine) return notes
        const others = [...notes].filter(([key]) => key !== itemId)
        return new Map(failed ? [...others, [itemId, { note, failed }]] : others)
      })
    setWritten(notes => new Map(notes).set(itemId, mine))
    inOrder(() => sendNote(itemId, note)).then(
      () => settle(false),
      error => {
        settle(true)
        notifyRefusal('Заметка не сохранилась', error, 'Проверьте связь.')
        // A co-author has taken the place out, or the list is gone.
        if (isNotFound(error)) void loaded.reload()
      },
    )
  }

  const remove = async ({ id: itemId, place }: PlaceListItem) => {
    if (!(await askUser({ title: 'Убрать место?', message: place.name, confirm: 'Убрать', danger: true }))) return
    setLeavingIds(ids => [...ids, itemId])
    // In the notes' queue, so that the load after it knows of a note just written.
    await inOrder(async () => {
      await removeFromList(id, itemId)
      takenOut.current.add(itemId)
      changeItems(items => items.filter(item => item.id !== itemId))
    }).catch(error => notifyFailure('Не получилось', error))
    setLeavingIds(ids => ids.filter(leaving => leaving !== itemId))
    await loaded.reload()
  }

  const items = (loaded.data?.items ?? [])
    .filter(item => !leavingIds.includes(item.id))
    .map(item => ({ ...item, ...written.get(item.id) }))
  return { loaded, items, saveNote, remove }
}
