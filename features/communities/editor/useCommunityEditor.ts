import { router } from 'expo-router'
import { useState } from 'react'

import type { HelpersDraft } from '@/features/team/useHelpersDraft'
import { useBusy } from '@/lib/async/useBusy'
import { notifyFailure } from '@/lib/client/problems'
import { saveChanges } from '@/lib/client/trackChanges'
import { createCommunityOnce, deleteCommunity, getCommunity, updateCommunity } from '@/lib/communities/api'
import { askUser } from '@/lib/device/dialogs/askUser'
import { useBackKey } from '@/lib/device/window/useBackKey'
import type { Community } from '@/lib/records'
import { useCover } from '@/ui/photos/picking/CoverField'
import { goBack as closeScreen, leaveDeleted } from '@/ui/screen/goBack'
import { useLeaveWhenDone } from '@/ui/screen/useLeaveWhenDone'
import { useLeaveWhenSaved } from '@/ui/screen/useLeaveWhenSaved'
import { notify } from '@/ui/toast/toast'

import { communityBody, type CommunityForm, formOf, stepError, stepsFor } from './editorRules'

export interface EditorStart {
  /** Missing for a new one. */
  edited?: Community
  tag?: string
  helpers: HelpersDraft
}

const changeCommunity = (edited: Community) =>
  saveChanges(edited, {
    bodyOf: community => communityBody(formOf(community), community.coverUrl),
    read: () => getCommunity(edited.id),
    write: body => updateCommunity(edited.id, body),
  })

/** The state of the editor's steps, and saving or deleting at their end. */
export function useCommunityEditor({ edited, tag, helpers }: EditorStart) {
  const [form, setForm] = useState(() => formOf(edited, tag))
  const [write] = useState(() => (edited ? changeCommunity(edited) : createCommunityOnce()))
  const [{ index, showErrors }, setPlace] = useState({ index: 0, showErrors: false })
  const [saving, whileSaving] = useBusy()
  const cover = useCover(edited?.coverUrl)
  const held = { ...form, cover: cover.localUri ?? cover.url, helpers: helpers.changed }
  const leaveSaved = useLeaveWhenSaved(held)
  const leave = useLeaveWhenDone()

  const isOwner = !edited || edited.myRole === 'owner'
  const steps = stepsFor(isOwner)
  const step = steps[index]!
  const error = stepError(form, step)

  const goNext = () =>
    setPlace(error ? { index, showErrors: true } : { index: Math.min(index + 1, steps.length - 1), showErrors: false })
  const stepBack = index > 0 ? () => setPlace({ index: index - 1, showErrors: false }) : undefined
  useBackKey(stepBack)

  async function store(): Promise<void> {
    const uploaded = await cover.whenUploaded()
    if (!uploaded) return
    const { id } = await write(communityBody(form, uploaded.url))
    if (isOwner) {
      await helpers
        .save(id)
        .catch(() => notify('Сообщество сохранено', 'А вот доверить его не вышло — попробуйте ещё раз в правке.'))
    }
    leaveSaved(held, () => (edited ? closeScreen() : router.replace({ pathname: '/community/[id]', params: { id } })))
  }

  async function save(): Promise<void> {
    const unfinished = steps.findIndex(each => stepError(form, each))
    if (unfinished >= 0) return setPlace({ index: unfinished, showErrors: true })
    await whileSaving(() => store().catch(failure => notifyFailure('Не удалось сохранить', failure)))
  }

  async function remove(id: string): Promise<void> {
    const isSure = await askUser({
      title: 'Удалить сообщество?',
      message: 'Чат и участники исчезнут. Встречи останутся, но перестанут быть его встречами.',
      confirm: 'Удалить',
      danger: true,
    })
    if (!isSure) return
    await deleteCommunity(id).then(
      () => leave(() => leaveDeleted('/communities')),
      failure => notifyFailure('Не получилось', failure),
    )
  }

  return {
    form,
    change: (patch: Partial<CommunityForm>) => setForm(current => ({ ...current, ...patch })),
    cover,
    steps,
    index,
    step,
    error: showErrors ? error : undefined,
    goNext,
    goBack: stepBack ?? closeScreen,
    saving,
    save,
    remove,
  }
}

export type Editor = ReturnType<typeof useCommunityEditor>
