/** The fields of a list in its editor, and the two ways out of it: saving and deleting. */
import { router } from 'expo-router'
import { useState } from 'react'

import { useBusy } from '@/lib/async/useBusy'
import { notifyFailure } from '@/lib/client/problems'
import { askUser } from '@/lib/device/dialogs/askUser'
import { createPlaceList, deletePlaceList, updatePlaceList } from '@/lib/places/lists'
import type { PlaceList } from '@/lib/records'
import { useCover } from '@/ui/photos/picking/CoverField'
import { goBack } from '@/ui/screen/goBack'
import { useLeaveWhenDone } from '@/ui/screen/useLeaveWhenDone'

export function useListForm(edited?: PlaceList) {
  const leave = useLeaveWhenDone()
  const [name, setName] = useState(edited?.name ?? '')
  const [description, setDescription] = useState(edited?.description ?? '')
  const [visibility, setVisibility] = useState(edited?.visibility ?? 'private')
  const cover = useCover(edited?.coverUrl)
  const [tried, setTried] = useState(false)
  const [saving, whileSaving] = useBusy()

  const send = async () => {
    const uploaded = await cover.whenUploaded()
    if (!uploaded) return
    const body = { name: name.trim(), description: description.trim() || null, coverUrl: uploaded.url, visibility }
    const { id } = await (edited ? updatePlaceList(edited.id, body) : createPlaceList(body))
    leave(() => (edited ? goBack() : router.replace({ pathname: '/list/[id]', params: { id } })))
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
      () => leave(() => router.dismissTo('/lists')),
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
