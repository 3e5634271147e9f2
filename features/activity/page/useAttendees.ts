import { useEffect, useState } from 'react'

import type { Activity, ActivityMember } from '@/lib/records'
import { loadRoster } from '@/lib/activities/roster'

/** Who went to a past activity, for its host only. Empty until it is known; read again with every new record. */
export function useAttendees(activity: Activity, isHost: boolean): ActivityMember[] {
  const [attendees, setAttendees] = useState<ActivityMember[]>([])
  useEffect(() => {
    if (!isHost || activity.status !== 'completed') return
    let outdated = false
    loadRoster(activity.id).then(
      roster => !outdated && setAttendees(roster),
      () => {},
    )
    return () => {
      outdated = true
    }
  }, [activity, isHost])
  return attendees
}
