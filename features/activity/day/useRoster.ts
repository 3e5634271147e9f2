import { useLoad } from '@/lib/async/useLoad'
import { badAnswer } from '@/lib/client/api'
import type { ActivityMember } from '@/lib/records'

import { listMembers } from '../api'

/** The meeting's people, read again with each new `refreshKey`. A failure keeps what was known, and says nothing. */
export function useRoster(activityId: string, refreshKey: number): ActivityMember[] | undefined {
  const load = async () => {
    const members = await listMembers(activityId)
    // There is always the host, at least.
    if (members.length === 0) throw badAnswer()
    return members
  }
  return useLoad(load, [activityId], { revision: refreshKey }).data
}
