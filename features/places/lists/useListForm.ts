/** The fields of a list in its editor, and the two ways out of it: saving and deleting. */
import { router } from 'expo-router'
import { useState } from 'react'

import { useOnceFocused } from '@/lib/async/focus'
import { notifyFailure } from '@/lib/client/problems'
import { saveChanges } from '@/lib/client/trackChanges'
import { askUser } from '@/lib/device/dialogs/askUser'
import { createPlaceListOnce, deletePlaceList, getPlaceList, updatePlaceList } from '@/lib/places/lists'
import type { PlaceList, PlaceListWrite } from '@/lib/records'
import { useSaveForm } from '@/ui/fields/useSaveForm'
import { useCover } from '@/ui/photos/picking/CoverField'
import { goBack, leaveDeleted } from '@/ui/screen/goBack'

/**
 * One shape for creating and changing. The name «  Кофе » becomes «Кофе», and a description of
 * spaces alone becomes null, so blank text is never sent as a description.
 */
const listBody = ({ name, description, coverUrl, visibility }: PlaceListWrite): PlaceListWrite => ({
  name: name.trim(),
  description: description?.trim() || null,
  coverUrl,
  visibility,
})

/**
 * `read` takes just the `list` out of the answer, which also carries the items, so that what is
 * read has the same shape as `edited`.
 */
const changeList = (edited: PlaceList) =>
  saveChanges(edited, {
    bodyOf: listBody,
    read: async () => (await getPlaceList(edited.id)).list,
    write: body => updatePlaceList(edited.id, body),
  })

/**
 * With `edited` the form changes that list; without it, it creates a new one. The choice shows in
 * the first values, in the writer and in where the user goes afterwards.
 */
export function useListForm(edited?: PlaceList) {
  // The first values are taken on mounting only. A later `edited` doesn't refill the fields, so
  // what was typed stays.
  const [form, setForm] = useState(() => ({
    name: edited?.name ?? '',
    description: edited?.description ?? '',
    visibility: edited?.visibility ?? 'private',
  }))
  const cover = useCover(edited?.coverUrl)
  // Made once and kept in state, so that a repeated save goes through the same writer as the
  // first. Calling `createPlaceListOnce` at each drawing would give every try a new one.
  const [write] = useState(() => (edited ? changeList(edited) : createPlaceListOnce()))
  const leave = useOnceFocused()
  const [tried, setTried] = useState(false)
  const hasName = form.name.trim() !== ''

  const saving = useSaveForm({
    typed: { ...form, cover: cover.localUri },
    // Marks the try even when the name is missing: that is what brings up `nameError`, which stays
    // hidden until the first attempt.
    check: () => {
      setTried(true)
      return hasName
    },
    whenUploaded: cover.whenUploaded,
    send: ({ url }) => write(listBody({ ...form, coverUrl: url })),
    // A new list replaces the editor in the history, so going back from it doesn't lead to the
    // filled form again.
    leave: ({ id }) => (edited ? goBack() : router.replace({ pathname: '/list/[id]', params: { id } })),
  })

  const remove = async (id: string) => {
    const message = 'Он исчезнет и у тех, кто его сохранил.'
    if (!(await askUser({ title: 'Удалить список?', message, confirm: 'Удалить', danger: true }))) return
    // The screen is left only after a successful deletion. On failure the editor stays open with
    // its fields.
    await deletePlaceList(id).then(
      () => leave(() => leaveDeleted('/lists')),
      error => notifyFailure('Не получилось', error),
    )
  }

  return {
    form,
    // Merges into the former state, so two changes made before the next drawing both hold.
    change: (changed: Partial<typeof form>) => setForm(former => ({ ...former, ...changed })),
    nameError: tried && !hasName ? 'Придумайте название' : undefined,
    cover,
    remove,
    ...saving,
  }
}
