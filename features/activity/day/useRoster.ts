import { loadRoster, withHost } from '@/lib/activities/roster'
import { useLoad } from '@/lib/async/useLoad'
import { badAnswer } from '@/lib/client/api'
import type { Activity, ActivityMember } from '@/lib/records'

/** The meeting's people, read again with every new record. A failure keeps what was known, and says nothing. */
export function useRoster(activity: Activity): ActivityMember[] | undefined {
  const load = async () => {
    const members = await loadRoster(activity.id)
    // There is always the viewer, at least.
    if (members.length === 0) throw badAnswer()
    return withHost(members, activity.host)
  }
  return useLoad(load, [activity.id], { follows: activity }).data
}
