import { useState } from 'react'

import { saveAttendance } from '@/lib/activities/api'
import { whoCount } from '@/lib/activities/roster'
import type { ActivityMember } from '@/lib/records'
import { notify } from '@/ui/toast/toast'

import { entriesToSave, type Overrides } from './attendance'

/** Who was there, as the user corrects it. Nothing is sent until `saveMarks`, which never rejects. */
export function useMarks(
  activityId: string,
  roster: ActivityMember[],
  hostId: string | undefined,
  onSaved: () => unknown,
) {
  const [overrides, setOverrides] = useState<Overrides>({})
  const present = new Set(whoCount(roster, hostId, overrides).on)

  const toggle = (userId: string) => setOverrides({ ...overrides, [userId]: !present.has(userId) })

  const saveMarks = async () => {
    const entries = entriesToSave(roster, hostId, overrides)
    if (entries.length === 0) return
    await saveAttendance(activityId, entries).then(
      () => void onSaved(),
      () => notify('Отметки не сохранились', 'Проверьте связь — их можно поставить на экране встречи.'),
    )
  }

  return { present, toggle, saveMarks }
}
