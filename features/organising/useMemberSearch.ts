import { useCallback } from 'react'

import { findMembers } from '@/lib/activities/api'
import { useSearch } from '@/lib/async/search'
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
  const { found, loading: searching, failed, retry } = useSearch(text, find)
  return { found, searching, failed, retry }
}
