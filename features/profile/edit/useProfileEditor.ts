/*
 * Holds the edits of a profile and gives the screen the merged form, the error to show and
 * whatever useSaveForm returns. Only touched fields and switched interests are kept as state; each
 * render lays them over formOf(user), so a newer record shows through where nothing was edited. On
 * a save, check looks at the form's problem, then send joins the changed fields, the interests and
 * the photo's address into one write. A failed save is told through the photo's error, which goes
 * before the form's own problem.
 */
import { useState } from 'react'

import { getMe } from '@/lib/account/api'
import { typedNickname, useNicknameStatus } from '@/lib/account/nicknameCheck'
import { isNicknameTaken, saveProblem, useSaveProfile } from '@/lib/account/profile'
import { ifAnswered } from '@/lib/client/whatBecameOf'
import type { User } from '@/lib/records'
import { useSaveForm } from '@/ui/fields/useSaveForm'
import { useAvatarPicker } from '@/ui/photos/picking/useAvatarPicker'
import { useNotifyIfLeft } from '@/ui/screen/useNotifyIfLeft'

import { formOf, formProblem, type ProfileForm, profileWrite, type Switched, withSwitched } from './profileForm'

const NOT_SAVED = 'Профиль не сохранён'
const PHOTO_FAILED = 'Не удалось загрузить фото. Остальные поля можно сохранить и без него.'

/** What the user hasn't touched follows their record: an earlier save may still be on its way. */
export function useProfileEditor(user: User) {
  const saveProfile = useSaveProfile()
  const [touched, setTouched] = useState<Partial<ProfileForm>>({})
  const [switched, setSwitched] = useState<Switched>(new Map())
  const known = formOf(user)
  const form = { ...known, ...touched, interests: withSwitched(known.interests, switched) }
  const [takenNickname, setTakenNickname] = useState<string>()
  const nickname = typedNickname(form.nickname)
  const nicknameStatus = useNicknameStatus(nickname, user.nickname?.trim(), takenNickname)
  const photo = useAvatarPicker(user.avatarUrl, { uploadFailed: PHOTO_FAILED })
  const notifyIfLeft = useNotifyIfLeft()
  /** Before, nobody wants to read what is missing. */
  const [hasTried, setHasTried] = useState(false)
  const problem = formProblem(form, user, nicknameStatus)

  const change = (fields: Partial<ProfileForm>) => {
    // All is well by now: what the next letter breaks is told at the next try.
    if (!problem) setHasTried(false)
    setTouched(current => ({ ...current, ...fields }))
  }

  // The map is copied because React compares state by reference: a change made in place would not
  // render.
  const switchInterest = (tag: string, isOn: boolean) => setSwitched(current => new Map(current).set(tag, isOn))

  /** Others may have been added on another device since. */
  const changedInterests = async () => {
    // If this yields nothing, the switches are laid over the record at hand. With «еда» and «кофе»
    // stored, «кофе» switched off and «йога» on, «еда» and «йога» are sent.
    const current = (await ifAnswered(getMe())) ?? user
    return { interestTags: withSwitched(formOf(current).interests, switched) }
  }

  const saving = useSaveForm({
    typed: { ...touched, interests: [...switched], photo: photo.localUri },
    check: () => {
      // An earlier failure left here would hide the form's problem on this try.
      photo.setError(null)
      setHasTried(true)
      return !problem
    },
    // The picker tells of its failure.
    whenUploaded: photo.whenUploaded,
    onUploadFailed: () => notifyIfLeft(NOT_SAVED, PHOTO_FAILED),
    // A false condition spreads to nothing, so untouched interests and an unchanged photo stay out
    // of the write.
    send: async ({ url }) =>
      saveProfile({
        ...profileWrite(form, user),
        ...(switched.size > 0 && (await changedInterests())),
        ...(photo.localUri && { avatarUrl: url }),
      }),
    onFailure: (failure, mayBeDone) => {
      photo.setError(saveProblem(failure))
      if (mayBeDone) notifyIfLeft('Ответа не было', 'Проверьте профиль, когда появится связь.')
      else notifyIfLeft(NOT_SAVED, saveProblem(failure, { failed: 'Проверьте сеть.' }))
      if (isNicknameTaken(failure)) setTakenNickname(nickname)
    },
  })

  return {
    form,
    change,
    switchInterest,
    nicknameStatus,
    photo,
    error: photo.error ?? (hasTried ? problem : null),
    ...saving,
  }
}
