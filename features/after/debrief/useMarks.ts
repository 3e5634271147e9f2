import { useState } from 'react'

import { useAuth } from '@/lib/account/session'
import { type Marks, saveMarks as sendMarks } from '@/lib/activities/attendance'
import { whoCount } from '@/lib/activities/roster'
import type { ActivityMember } from '@/lib/records'
import { notify } from '@/ui/toast/toast'

/** Who was there, as the user corrects it. Nothing is sent until `saveMarks`, which never rejects. */
export function useMarks(
  activityId: string,
  roster: ActivityMember[],
  hostId: string | undefined,
  onSaved: () => unknown,
) {
  const viewerId = useAuth().user?.id
  const [toggled, setToggled] = useState<Marks>({})
  const [saved, setSaved] = useState(toggled)
  // The service takes a debrief only from those who were there.
  const marks = viewerId ? { ...toggled, [viewerId]: true } : toggled
  const present = new Set(whoCount(roster, hostId, marks).on)

  const toggle = (userId: string) => setToggled({ ...toggled, [userId]: !present.has(userId) })

  const saveMarks = async () => {
    if (toggled === saved) return
    try {
      await sendMarks(activityId, roster, hostId, marks)
      setSaved(toggled)
      void onSaved()
    } catch {
      notify('Отметки не сохранились', 'Проверьте связь — их можно поставить на экране встречи.')
    }
  }

  return { hasUnsaved: toggled !== saved, present, toggle, saveMarks }
}
