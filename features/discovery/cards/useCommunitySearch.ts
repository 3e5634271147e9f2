import { useSearch } from '@/lib/async/search'
import { findCommunities } from '@/lib/communities/api'

/** The first communities found for what somebody types, and how many there were in all. */
export function useCommunitySearch(text: string, minLength?: number, limit = 3) {
  const { items, failed, retry } = useSearch(text, findCommunities, minLength)
  return { communities: items.slice(0, limit), total: items.length, failed, retry }
}
