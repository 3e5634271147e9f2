/*
 * Keeps the form, the current step and the cover of a community being made or changed, and carries
 * them through to saving. The form is turned into a request body only at the end; until then the
 * steps patch it through `change`. Saving checks all steps, waits for the cover, writes the
 * community, then its helpers, and leaves the screen. New and existing communities differ in the
 * `write` function chosen at the start and in where the screen goes afterwards.
 */
import { router } from 'expo-router'
import { useState } from 'react'

import type { HelpersDraft } from '@/features/team/useHelpersDraft'
import { useOnceFocused } from '@/lib/async/focus'
import { notifyFailure } from '@/lib/client/problems'
import { saveChanges } from '@/lib/client/trackChanges'
import { createCommunityOnce, deleteCommunity, getCommunity, updateCommunity } from '@/lib/communities/api'
import { askUser } from '@/lib/device/dialogs/askUser'
import type { Community } from '@/lib/records'
import { useSaveForm } from '@/ui/fields/useSaveForm'
import { useCover } from '@/ui/photos/picking/CoverField'
import { goBack, leaveDeleted } from '@/ui/screen/goBack'

import { communityBody, type CommunityForm, formOf, stepError, stepsFor } from './editorRules'

export interface EditorStart {
  /** Missing for a new one. */
  edited?: Community
  /**
   * An interest to start a new community with; it is ignored when `edited` is given.
   */
  tag?: string
  helpers: HelpersDraft
}

/**
 * The stored community goes through the same two functions as the form, so fields nobody touched
 * come out alike on both sides: a null description becomes an empty string and then null again.
 */
const changeCommunity = (edited: Community) =>
  saveChanges(edited, {
    bodyOf: community => communityBody(formOf(community), community.coverUrl),
    read: () => getCommunity(edited.id),
    write: body => updateCommunity(edited.id, body),
  })

/** The state of the editor's steps, and saving or deleting at their end. */
export function useCommunityEditor({ edited, tag, helpers }: EditorStart) {
  const [form, setForm] = useState(() => formOf(edited, tag))
  // Kept in state so that one writer serves all attempts from this screen; a plain call would make
  // a new one on each render.
  const [write] = useState(() => (edited ? changeCommunity(edited) : createCommunityOnce()))
  const [{ index, showErrors }, setPlace] = useState({ index: 0, showErrors: false })
  const cover = useCover(edited?.coverUrl)
  const leave = useOnceFocused()

  // A new community has no role to look at yet, so its maker gets all the steps.
  const steps = stepsFor(!edited || edited.myRole === 'owner')
  // The index stays within `steps`: `goNext` stops at the last one, stepping back exists only
  // above 0, and `check` sets an index it has found.
  const step = steps[index]!
  const error = stepError(form, step)

  // An unfinished step stays put and begins to show its error. On the last of three steps,
  // `Math.min(3, 2)` keeps the index at 2.
  const goNext = () =>
    setPlace(error ? { index, showErrors: true } : { index: Math.min(index + 1, steps.length - 1), showErrors: false })

  const saving = useSaveForm({
    typed: { ...form, cover: cover.localUri },
    stepBack: index > 0 ? () => setPlace({ index: index - 1, showErrors: false }) : undefined,
    // All steps are looked at, not just the current one, and the first unfinished one is opened
    // with its error showing. `findIndex` gives -1 when nothing is missing, which lets the save go
    // on.
    check: () => {
      const unfinished = steps.findIndex(each => stepError(form, each))
      if (unfinished >= 0) setPlace({ index: unfinished, showErrors: true })
      return unfinished < 0
    },
    whenUploaded: cover.whenUploaded,
    // The helpers come second because they need the id, which a new community gets only from the
    // write. If saving them fails, the community itself has already been written.
    send: async ({ url }) => {
      const saved = await write(communityBody(form, url))
      await helpers.save(saved.id, 'Сообщество сохранено')
      return saved
    },
    // `replace` takes the form out of the history, so going back from the new community doesn't
    // lead into it again.
    leave: ({ id }) => (edited ? goBack() : router.replace({ pathname: '/community/[id]', params: { id } })),
  })

  async function remove(id: string): Promise<void> {
    const isSure = await askUser({
      title: 'Удалить сообщество?',
      message: 'Чат и участники исчезнут. Встречи останутся, но перестанут быть его встречами.',
      confirm: 'Удалить',
      danger: true,
    })
    if (!isSure) return
    // The failure handler is the second argument of `then`, so it answers for the deletion alone
    // and not for an error while leaving. After a failure the editor stays open with its form.
    await deleteCommunity(id).then(
      () => leave(() => leaveDeleted('/communities')),
      failure => notifyFailure('Не получилось', failure),
    )
  }

  return {
    form,
    // Patches are merged into the current form and not the rendered one, so two in a row don't
    // undo each other.
    change: (patch: Partial<CommunityForm>) => setForm(current => ({ ...current, ...patch })),
    cover,
    steps,
    index,
    step,
    error: showErrors ? error : undefined,
    goNext,
    remove,
    ...saving,
  }
}

export type Editor = ReturnType<typeof useCommunityEditor>
