import { useCommunitySearch } from '@/features/discovery/cards/useCommunitySearch'
import { usePeopleSearch } from '@/features/discovery/usePeopleSearch'

/** What the feed's search finds besides meetings. */
export function useFoundOthers(text: string) {
  const { people, onStateChange, ...peopleSearch } = usePeopleSearch(text)
  const { communities, total: communityCount, ...communitySearch } = useCommunitySearch(text)
  const failed = [peopleSearch, communitySearch].filter(search => search.failed)
  return {
    people,
    onStateChange,
    communities,
    communityCount,
    failed: failed.length > 0,
    retry: () => failed.forEach(search => search.retry()),
  }
}

export type FoundOthers = ReturnType<typeof useFoundOthers>
