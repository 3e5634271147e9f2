/*
 * Searches one activity's participants by the typed text. The finder keeps its identity until the
 * activity changes, so typing alone never hands `useSearch` a new function.
 */
import { useCallback } from 'react'

import { findMembers } from '@/lib/activities/api'
import { type Search, useSearch } from '@/lib/async/search'
import type { ActivityMember } from '@/lib/records'

/** The participants of a name. */
export function useMemberSearch(activityId: string, text: string): Search<ActivityMember> {
  const find = useCallback((name: string) => findMembers(activityId, name), [activityId])
  return useSearch(text, find)
}
