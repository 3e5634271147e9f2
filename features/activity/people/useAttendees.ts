import { loadRoster } from '@/lib/activities/roster'
import { useLoad } from '@/lib/async/useLoad'
import type { Activity, ActivityMember } from '@/lib/records'

const NONE: ActivityMember[] = []

/** Who went to a past activity, for its host only. Empty until it is known; read again with every new record. */
export function useAttendees(activity: Activity, isHost: boolean): ActivityMember[] {
  const enabled = isHost && activity.status === 'completed'
  return useLoad(() => loadRoster(activity.id), [activity.id], { enabled, follows: activity }).data ?? NONE
}
