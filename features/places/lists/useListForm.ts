/** The fields of a list in its editor, and the two ways out of it: saving and deleting. */
import { router } from 'expo-router'
import { useState } from 'react'

import { useBusy } from '@/lib/async/useBusy'
import { notifyFailure } from '@/lib/client/problems'
import { saveChanges } from '@/lib/client/trackChanges'
import { askUser } from '@/lib/device/dialogs/askUser'
import { createPlaceListOnce, deletePlaceList, getPlaceList, updatePlaceList } from '@/lib/places/lists'
import type { PlaceList, PlaceListWrite } from '@/lib/records'
import { useCover } from '@/ui/photos/picking/CoverField'
import { goBack, leaveDeleted } from '@/ui/screen/goBack'
import { useLeaveWhenDone } from '@/ui/screen/useLeaveWhenDone'
import { useLeaveWhenSaved } from '@/ui/screen/useLeaveWhenSaved'

const listBody = ({ name, description, coverUrl, visibility }: PlaceListWrite): PlaceListWrite => ({
  name: name.trim(),
  description: description?.trim() || null,
  coverUrl,
  visibility,
})

const changeList = (edited: PlaceList) =>
  saveChanges(edited, {
    bodyOf: listBody,
    read: async () => (await getPlaceList(edited.id)).list,
    write: body => updatePlaceList(edited.id, body),
  })

export function useListForm(edited?: PlaceList) {
  const [name, setName] = useState(edited?.name ?? '')
  const [description, setDescription] = useState(edited?.description ?? '')
  const [visibility, setVisibility] = useState(edited?.visibility ?? 'private')
  const cover = useCover(edited?.coverUrl)
  const [write] = useState(() => (edited ? changeList(edited) : createPlaceListOnce()))
  const form = { name, description, visibility, cover: cover.localUri ?? cover.url }
  const leaveSaved = useLeaveWhenSaved(form)
  const leave = useLeaveWhenDone()
  const [tried, setTried] = useState(false)
  const [saving, whileSaving] = useBusy()

  const send = async () => {
    const uploaded = await cover.whenUploaded()
    if (!uploaded) return
    const { id } = await write(listBody({ name, description, coverUrl: uploaded.url, visibility }))
    leaveSaved(form, () => (edited ? goBack() : router.replace({ pathname: '/list/[id]', params: { id } })))
  }

  const save = async () => {
    setTried(true)
    if (!name.trim()) return
    await whileSaving(() => send().catch(error => notifyFailure('Не удалось сохранить', error)))
  }

  const remove = async (id: string) => {
    const message = 'Он исчезнет и у тех, кто его сохранил.'
    if (!(await askUser({ title: 'Удалить список?', message, confirm: 'Удалить', danger: true }))) return
    await deletePlaceList(id).then(
      () => leave(() => leaveDeleted('/lists')),
      error => notifyFailure('Не получилось', error),
    )
  }

  const nameError = tried && !name.trim() ? 'Придумайте название' : undefined
  return {
    name,
    setName,
    nameError,
    description,
    setDescription,
    visibility,
    setVisibility,
    cover,
    saving,
    save,
    remove,
  }
}
