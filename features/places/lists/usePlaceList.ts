/** One list, and what its authors do to its places: write notes, take one out. */
import { useRef, useState } from 'react'

import { createQueue } from '@/lib/async/inOrder'
import { useLoad } from '@/lib/async/useLoad'
import { notifyFailure } from '@/lib/client/problems'
import { askUser } from '@/lib/device/dialogs/askUser'
import { getPlaceList, removeFromList, setItemNote } from '@/lib/places/lists'
import type { PlaceListItem } from '@/lib/records'
import { notify } from '@/ui/toast/toast'

export function usePlaceList(id: string) {
  const confirmedNotes = useRef(new Map<string, string | null>())
  const [inOrder] = useState(createQueue)
  const [leavingIds, setLeavingIds] = useState<string[]>([])
  const loaded = useLoad(() => getPlaceList(id), [id], {
    onFocus: true,
    once: true,
    onLoaded: ({ items }) => {
      confirmedNotes.current = new Map(items.map(item => [item.id, item.note || null]))
    },
  })
  const changeItems = (change: (items: PlaceListItem[]) => PlaceListItem[]) =>
    loaded.update(shown => ({ ...shown, items: change(shown.items) }))

  /** A note that failed stays as it was typed, until the next load. */
  const saveNote = (itemId: string, text: string) => {
    const note = text.trim() || null
    changeItems(items => items.map(item => (item.id === itemId ? { ...item, note } : item)))
    inOrder(async () => {
      // Sent back unchanged, it would overwrite what a co-author has written since.
      if (note === confirmedNotes.current.get(itemId)) return
      // A place that is taken out hands over its open note as it goes.
      if (!confirmedNotes.current.has(itemId)) return
      await setItemNote(id, itemId, note)
      confirmedNotes.current.set(itemId, note)
    }).catch(() => notify('Заметка не сохранилась', 'Проверьте связь.'))
  }

  const remove = async ({ id: itemId, place }: PlaceListItem) => {
    if (!(await askUser({ title: 'Убрать место?', message: place.name, confirm: 'Убрать', danger: true }))) return
    setLeavingIds(ids => [...ids, itemId])
    // In the notes' queue, so that the load after it knows of a note just written.
    await inOrder(async () => {
      await removeFromList(id, itemId)
      confirmedNotes.current.delete(itemId)
      changeItems(items => items.filter(item => item.id !== itemId))
    }).catch(error => notifyFailure('Не получилось', error))
    setLeavingIds(ids => ids.filter(leaving => leaving !== itemId))
    await loaded.reload()
  }

  const items = loaded.data?.items.filter(item => !leavingIds.includes(item.id)) ?? []
  return { loaded, items, saveNote, remove }
}
