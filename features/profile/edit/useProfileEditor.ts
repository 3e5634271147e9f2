import { useState } from 'react'

import { typedNickname, useNicknameStatus } from '@/lib/account/nicknameCheck'
import { isNicknameTaken, saveProblem, useSaveProfile } from '@/lib/account/profile'
import type { User } from '@/lib/records'
import { useSaveForm } from '@/ui/fields/useSaveForm'
import { useAvatarPicker } from '@/ui/photos/picking/useAvatarPicker'

import { formOf, formProblem, type ProfileForm, profileWrite } from './profileForm'

/** What the user hasn't touched follows their record: an earlier save may still be on its way. */
export function useProfileEditor(user: User) {
  const saveProfile = useSaveProfile()
  const [touched, setTouched] = useState<Partial<ProfileForm>>({})
  const form = { ...formOf(user), ...touched }
  const [takenNickname, setTakenNickname] = useState<string>()
  const nickname = typedNickname(form.nickname)
  const nicknameStatus = useNicknameStatus(nickname, user.nickname?.trim(), takenNickname)
  const photo = useAvatarPicker(user.avatarUrl, {
    uploadFailed: 'Не удалось загрузить фото. Остальные поля можно сохранить и без него.',
  })
  /** Before, nobody wants to read what is missing. */
  const [hasTried, setHasTried] = useState(false)
  const problem = formProblem(form, user, nicknameStatus)

  const change = (fields: Partial<ProfileForm>) => {
    // All is well by now: what the next letter breaks is told at the next try.
    if (!problem) setHasTried(false)
    setTouched(current => ({ ...current, ...fields }))
  }

  const saving = useSaveForm({
    typed: { ...touched, photo: photo.localUri },
    check: () => {
      photo.setError(null)
      setHasTried(true)
      return !problem
    },
    // The picker tells of its failure.
    whenUploaded: photo.whenUploaded,
    send: ({ url }) => saveProfile({ ...profileWrite(form, user), ...(photo.localUri && { avatarUrl: url }) }),
    onFailure: failure => {
      photo.setError(saveProblem(failure))
      if (isNicknameTaken(failure)) setTakenNickname(nickname)
    },
  })

  return { form, change, nicknameStatus, photo, error: photo.error ?? (hasTried ? problem : null), ...saving }
}
