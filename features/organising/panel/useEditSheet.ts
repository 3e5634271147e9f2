import { useState } from 'react'

import { changeSettings } from '@/lib/activities/organising'
import { succeeds } from '@/lib/async/succeeds'
import { useBusy } from '@/lib/async/useBusy'
import { notifyRefusal } from '@/lib/client/problems'
import type { Activity, ActivityWrite } from '@/lib/records'

export interface EditSheetProps {
  visible: boolean
  activity: Activity
  onClose: () => void
}

/** Tells whether the change was saved; a failure shows in a toast. */
const patch = (id: string, changes: Partial<ActivityWrite>): Promise<boolean> =>
  succeeds(changeSettings(id, changes), error => notifyRefusal('Не удалось сохранить', error))

/**
 * What a sheet holds unsaved: nothing until the host touches it, and nothing again once it has closed. Closed on its way to
 * the service, it keeps that until it is there.
 */
export function useEditSheet<Draft>({ activity, onClose }: EditSheetProps) {
  const [draft, setDraft] = useState<Draft>()
  const [saving, whileSaving] = useBusy()

  const close = () => {
    if (!saving) setDraft(undefined)
    onClose()
  }

  /** Without changes there is nothing to send: another organiser's newer ones would be taken back. */
  const save = async (changes?: Partial<ActivityWrite>) => {
    if (!changes) return close()
    if (!(await whileSaving(() => patch(activity.id, changes)))) return
    setDraft(undefined)
    onClose()
  }

  return { draft, setDraft, saving, close, save }
}
