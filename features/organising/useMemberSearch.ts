import { useCallback } from 'react'

import { findMembers } from '@/lib/activities/api'
import { useSearch } from '@/lib/async/search'
import { useLastFound } from '@/lib/async/useLastFound'
import type { ActivityMember } from '@/lib/records'

/** The participants of that name; undefined while nobody is searched for. */
export function useMemberSearch(activityId: string, text: string): { found?: ActivityMember[]; searching: boolean } {
  const find = useCallback((name: string) => findMembers(activityId, name), [activityId])
  const search = useSearch(text, find)
  return { found: useLastFound(search), searching: search.loading }
}
