/** The editor of an own place: its fields, its steps and its save. */
import { useState } from 'react'

import { useHelpersDraft } from '@/features/team/useHelpersDraft'
import { CHECK_CONNECTION } from '@/lib/client/problems'
import { saveChanges } from '@/lib/client/trackChanges'
import { createMyPlaceOnce, findMyPlace, listPlaceHelpers, setPlaceHelpers, updateMyPlace } from '@/lib/places/mine'
import type { Coordinates, MyPlace } from '@/lib/records'
import { usePending } from '@/shell/PendingPicks'
import { useSaveForm } from '@/ui/fields/useSaveForm'
import { pickFromGallery } from '@/ui/photos/picking/pickFromGallery'
import { useUploads } from '@/ui/photos/picking/useUploads'
import { goBack } from '@/ui/screen/goBack'
import { notify } from '@/ui/toast/toast'

import { addressOf, placeBody, type PlaceTexts, textsOf } from './placeForm'
import { useHandOver } from './useHandOver'

const tellOfLostPhoto = () => notify('Снимок не загрузился', CHECK_CONNECTION)

/**
 * A stored place goes through the same `placeBody` as the typed one, so both have one shape: a
 * stored '' and a typed '  ' are null alike. If the place is not found on reading, the copy that
 * the editor was opened with stands in for it.
 */
const changePlace = (edited: MyPlace) =>
  saveChanges(edited, {
    bodyOf: place => placeBody(textsOf(place), place, place.photos),
    // The service itself refuses to change one that is gone.
    read: async () => (await findMyPlace(edited.id)) ?? edited,
    write: body => updateMyPlace(edited.id, body),
    together: [['lat', 'lng', 'address']],
  })

export type PlaceForm = ReturnType<typeof usePlaceForm>

/**
 * The texts and the writer are set up from `edited` on the first render only. The place therefore
 * has to be loaded before the editor mounts; another one passed later would not refill the fields.
 */
export function usePlaceForm(edited: MyPlace | undefined, picking: boolean) {
  const handOver = useHandOver()
  const { point: picked } = usePending()
  const [texts, setTexts] = useState(() => textsOf(edited))
  const photos = useUploads('activity', { initial: edited?.photos, onFailure: tellOfLostPhoto })
  const helpers = useHelpersDraft(edited?.id, { read: listPlaceHelpers, write: setPlaceHelpers })
  // The writer is itself a function, so it is returned from an initialiser: given directly, React
  // would call it. Keeping it in state means that a repeated save goes through the same writer.
  const [write] = useState(() => (edited ? changePlace(edited) : createMyPlaceOnce()))
  const [step, setStep] = useState(0)
  const [showsErrors, setShowsErrors] = useState(false)

  // A fresh pick wins over the stored point. A new place has neither until somebody picks.
  const point: Coordinates | undefined = picked ?? edited
  const address = addressOf(texts, picked)
  const hasName = texts.name.trim() !== ''
  const isComplete = hasName && !!point

  // Each move sets the errors anew, so an ordinary step clears them and only a refused one shows
  // them.
  const goTo = (next: number, withErrors = false) => {
    setStep(next)
    setShowsErrors(withErrors)
  }
  const forward = () => (isComplete ? goTo(step + 1) : goTo(0, true))

  const saving = useSaveForm({
    typed: { ...texts, picked, photos: photos.photos },
    stepBack: step > 0 ? () => goTo(step - 1) : undefined,
    // The refusal also leads back to the first step, where the missing fields are.
    check: () => {
      if (!isComplete) goTo(0, true)
      return isComplete
    },
    whenUploaded: photos.whenUploaded,
    // The place goes first, because a new one has no id to save its helpers under before that; if
    // its write fails, the helpers are not sent. The `!` relies on `check` having refused a form
    // without a point. The address sent is the one shown: with null in the texts and a pick named
    // «Парк», «Парк» is saved.
    send: async ({ urls }) => {
      const saved = await write(placeBody({ ...texts, address }, point!, urls))
      await helpers.save(saved.id, 'Место сохранено')
      return saved
    },
    leave: saved => (picking ? handOver(saved) : goBack()),
  })

  return {
    texts,
    // Merges into the latest texts, not those of this render, so two changes in a row both stay.
    change: (changed: Partial<PlaceTexts>) => setTexts(former => ({ ...former, ...changed })),
    point,
    // The address stays once it was typed or stored, and would hide that the point has moved.
    pointName: picked?.name ?? address.trim(),
    address,
    nameError: showsErrors && !hasName ? 'Придумайте название' : undefined,
    pointError: showsErrors && !point ? 'Укажите точку на карте' : undefined,
    photos,
    // The second handler hears only a failed pick; failed uploads are reported through `onFailure`
    // above.
    addPhoto: () => void pickFromGallery({ quality: 1 }).then(photos.add, tellOfLostPhoto),
    helpers,
    step,
    forward,
    ...saving,
  }
}
