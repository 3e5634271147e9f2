/*
 * Loads the number of unread notifications and gives 0 for as long as there is none.
 */
import { useLoad } from '@/lib/async/useLoad'
import { api, path } from '@/lib/client/api'

async function countUnread(): Promise<number | undefined> {
  const { count, unread } = await api.get<{ count?: number; unread?: number }>(path`/notifications/unread-count`)
  // A `count` of 0 stands; `unread` steps in only where `count` is null or absent.
  return count ?? unread
}

/** How many notifications wait unread. */
export function useUnreadNotifications(): number {
  return useLoad(countUnread, [], { onFocus: true, hears: ['notifications'] }).data ?? 0
}
