/** The editor of an own place: its fields, its steps and its save. */
import { useState } from 'react'

import { useHelpersDraft } from '@/features/team/useHelpersDraft'
import { useBusy } from '@/lib/async/useBusy'
import { CHECK_CONNECTION, notifyFailure } from '@/lib/client/problems'
import { saveChanges } from '@/lib/client/trackChanges'
import { useBackKey } from '@/lib/device/window/useBackKey'
import { createMyPlaceOnce, findMyPlace, listPlaceHelpers, setPlaceHelpers, updateMyPlace } from '@/lib/places/mine'
import type { Coordinates, MyPlace } from '@/lib/records'
import { usePending } from '@/shell/PendingPicks'
import { pickFromGallery } from '@/ui/photos/picking/pickFromGallery'
import { useUploads } from '@/ui/photos/picking/useUploads'
import { goBack } from '@/ui/screen/goBack'
import { useLeaveWhenSaved } from '@/ui/screen/useLeaveWhenSaved'
import { notify } from '@/ui/toast/toast'

import { addressOf, placeBody, type PlaceTexts, textsOf } from './placeForm'
import { useHandOver } from './useHandOver'

const tellOfLostPhoto = () => notify('Снимок не загрузился', CHECK_CONNECTION)

const changePlace = (edited: MyPlace) =>
  saveChanges(edited, {
    bodyOf: place => placeBody(textsOf(place), place, place.photos),
    // The service itself refuses to change one that is gone.
    read: async () => (await findMyPlace(edited.id)) ?? edited,
    write: body => updateMyPlace(edited.id, body),
    together: [['lat', 'lng', 'address']],
  })

export type PlaceForm = ReturnType<typeof usePlaceForm>

export function usePlaceForm(edited: MyPlace | undefined, picking: boolean) {
  const handOver = useHandOver()
  const { point: picked } = usePending()
  const [texts, setTexts] = useState(() => textsOf(edited))
  const photos = useUploads('activity', { initial: edited?.photos, onFailure: tellOfLostPhoto })
  const helpers = useHelpersDraft(edited?.id, { read: listPlaceHelpers, write: setPlaceHelpers })
  const [write] = useState(() => (edited ? changePlace(edited) : createMyPlaceOnce()))
  const [step, setStep] = useState(0)
  const [showsErrors, setShowsErrors] = useState(false)
  const [saving, whileSaving] = useBusy()

  const point: Coordinates | undefined = picked ?? edited
  const address = addressOf(texts, picked)
  const held = { texts, point, photos: photos.photos.map(({ key }) => key), helpers: helpers.changed }
  const leave = useLeaveWhenSaved(held)
  const hasName = texts.name.trim() !== ''

  const goTo = (next: number, withErrors = false) => {
    setStep(next)
    setShowsErrors(withErrors)
  }
  const back = () => (step > 0 ? goTo(step - 1) : goBack())
  const forward = () => (hasName && point ? goTo(step + 1) : goTo(0, true))
  useBackKey(step > 0 ? back : undefined)

  const send = async (at: Coordinates) => {
    const uploaded = await photos.whenUploaded()
    if (!uploaded) return
    const saved = await write(placeBody({ ...texts, address }, at, uploaded.urls))
    await helpers
      .save(saved.id)
      .catch(() => notify('Место сохранено', 'А вот доверить его не вышло — попробуйте ещё раз в правке.'))
    leave(held, () => (picking ? handOver(saved) : goBack()))
  }

  const save = async () => {
    if (!hasName || !point) return goTo(0, true)
    await whileSaving(() => send(point).catch(error => notifyFailure('Не получилось', error)))
  }

  return {
    texts,
    change: (changed: Partial<PlaceTexts>) => setTexts(former => ({ ...former, ...changed })),
    point,
    address,
    nameError: showsErrors && !hasName ? 'Придумайте название' : undefined,
    pointError: showsErrors && !point ? 'Укажите точку на карте' : undefined,
    photos,
    addPhoto: () => void pickFromGallery({ quality: 1 }).then(photos.add, tellOfLostPhoto),
    helpers,
    step,
    back,
    forward,
    saving,
    save,
  }
}
