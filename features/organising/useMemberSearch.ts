import { useCallback, useState } from 'react'

import { findMembers } from '@/lib/activities/api'
import { useSearch } from '@/lib/async/search'
import type { ActivityMember } from '@/lib/records'

/**
 * The participants of that name; undefined while nobody is searched for.
 * What was found last stays until the next answer comes.
 */
export function useMemberSearch(activityId: string, text: string): { found?: ActivityMember[]; searching: boolean } {
  const find = useCallback((name: string) => findMembers(activityId, name), [activityId])
  const { items, idle, loading } = useSearch(text, find)
  const [found, setFound] = useState<ActivityMember[]>()

  const next = idle ? undefined : loading ? found : items
  if (next !== found) setFound(next)
  return { found: next, searching: loading }
}
