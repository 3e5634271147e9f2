import { useCommunitySearch } from '@/features/discovery/cards/useCommunitySearch'
import { usePeopleSearch } from '@/features/discovery/usePeopleSearch'

/** What the feed's search finds besides meetings. */
export function useFoundOthers(text: string) {
  const { people, onStateChange } = usePeopleSearch(text)
  const { communities, total: communityCount } = useCommunitySearch(text)
  return { people, onStateChange, communities, communityCount }
}

export type FoundOthers = ReturnType<typeof useFoundOthers>
