import { useState } from 'react'

import { typedNickname, useNicknameStatus } from '@/lib/account/nicknameCheck'
import { isNicknameTaken, saveProblem, useSaveProfile } from '@/lib/account/profile'
import { useBusy } from '@/lib/async/useBusy'
import type { User } from '@/lib/records'
import { useAvatarPicker } from '@/ui/photos/picking/useAvatarPicker'
import { goBack } from '@/ui/screen/goBack'
import { useLeaveWhenSaved } from '@/ui/screen/useLeaveWhenSaved'

import { formOf, formProblem, type ProfileForm, profileWrite } from './profileForm'

/** What the user hasn't touched follows their record: an earlier save may still be on its way. */
export function useProfileEditor(user: User) {
  const saveProfile = useSaveProfile()
  const [touched, setTouched] = useState<Partial<ProfileForm>>({})
  const form = { ...formOf(user), ...touched }
  const [saving, whileSaving] = useBusy()
  const [takenNickname, setTakenNickname] = useState<string>()
  const nickname = typedNickname(form.nickname)
  const nicknameStatus = useNicknameStatus(nickname, user.nickname?.trim(), takenNickname)
  const photo = useAvatarPicker(user.avatarUrl, {
    uploadFailed: 'Не удалось загрузить фото. Остальные поля можно сохранить и без него.',
  })
  const { error, setError } = photo
  const held = { ...touched, photo: photo.localUri }
  const leave = useLeaveWhenSaved(held)

  const change = (fields: Partial<ProfileForm>) => setTouched(current => ({ ...current, ...fields }))

  const send = async () => {
    const uploaded = await photo.whenUploaded()
    // The picker has told of its failure.
    if (!uploaded) return
    await saveProfile({ ...profileWrite(form, user), ...(photo.localUri && { avatarUrl: uploaded.url }) })
    leave(held, goBack)
  }

  const save = async () => {
    const problem = formProblem(form, user, nicknameStatus)
    setError(problem)
    if (problem) return
    await whileSaving(() =>
      send().catch(failure => {
        setError(saveProblem(failure))
        if (isNicknameTaken(failure)) setTakenNickname(nickname)
      }),
    )
  }

  return { form, change, nicknameStatus, photo, error, saving, save }
}
