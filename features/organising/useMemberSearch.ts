import { useCallback } from 'react'

import { findMembers } from '@/lib/activities/api'
import { useSearch } from '@/lib/async/search'
import { useLastFound } from '@/lib/async/useLastFound'
import type { ActivityMember } from '@/lib/records'

interface MemberSearch {
  /** The participants of that name; undefined while nobody is searched for. */
  found?: ActivityMember[]
  searching: boolean
  failed: boolean
  retry: () => void
}

export function useMemberSearch(activityId: string, text: string): MemberSearch {
  const find = useCallback((name: string) => findMembers(activityId, name), [activityId])
  const search = useSearch(text, find)
  const { loading: searching, failed, retry } = search
  return { found: useLastFound(search), searching, failed, retry }
}
