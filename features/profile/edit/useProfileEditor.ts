import { useState } from 'react'

import { typedNickname, useNicknameStatus } from '@/lib/account/nicknameCheck'
import { saveProblem, useSaveProfile } from '@/lib/account/profile'
import { useBusy } from '@/lib/async/useBusy'
import type { User } from '@/lib/records'
import { useAvatarPicker } from '@/ui/photos/picking/useAvatarPicker'
import { goBack } from '@/ui/screen/goBack'
import { useLeaveWhenDone } from '@/ui/screen/useLeaveWhenDone'

import { formOf, formProblem, type ProfileForm, profileWrite } from './profileForm'

/** The form is filled once, from the user as they are when it opens. */
export function useProfileEditor(user: User) {
  const saveProfile = useSaveProfile()
  const leave = useLeaveWhenDone()
  const [opened] = useState(() => formOf(user))
  const [form, setForm] = useState(opened)
  const [saving, whileSaving] = useBusy()
  const nicknameStatus = useNicknameStatus(typedNickname(form.nickname), user.nickname?.trim())
  const photo = useAvatarPicker(user.avatarUrl, {
    uploadFailed: 'Не удалось загрузить фото. Остальные поля можно сохранить и без него.',
  })
  const { error, setError } = photo

  const change = (fields: Partial<ProfileForm>) => setForm(current => ({ ...current, ...fields }))

  const send = async () => {
    const uploaded = await photo.whenUploaded()
    // The picker has told of its failure.
    if (!uploaded) return
    await saveProfile(profileWrite(form, opened, uploaded.url))
    leave(goBack)
  }

  const save = async () => {
    const problem = formProblem(form, nicknameStatus)
    setError(problem)
    if (problem) return
    await whileSaving(() => send().catch(failure => setError(saveProblem(failure))))
  }

  return { form, change, nicknameStatus, photo, error, saving, save }
}
