import { listFrom } from '@/lib/client/answers'
import { searchCommunities } from '@/lib/social/communities'
import type { Community } from '@/lib/records'
import { useSearch } from '@/lib/async/search'

const searchByText = async (q: string): Promise<Community[]> => listFrom(await searchCommunities({ q }), 'items')

/** The first communities found for what somebody types, and how many there were in all. */
export function useCommunitySearch(text: string, minLength?: number, limit = 3) {
  const { items } = useSearch(text, searchByText, minLength)
  return { communities: items.slice(0, limit), total: items.length }
}
