/** Settles what the service may leave open, for meetings as they arrive. */
import { readUser } from '../account/user'
import type { Activity } from '../records'
import { PLACE_TBD_TEXT } from './create/defaults'

/** The service may leave the place without words, and keep `placeTbd` after the host has picked one. */
export function withPlace(activity: Activity): Activity {
  const placeTbd = activity.placeTbd && !activity.placeId && !activity.userPlaceId
  return { ...activity, placeTbd, place: activity.place?.trim() || (placeTbd ? PLACE_TBD_TEXT : '') }
}

/** Besides the place, the viewer's role: the host may be named by `host.id` alone. */
export async function settle(activities: Activity[]): Promise<Activity[]> {
  const userId = (await readUser())?.id
  const withRole = (activity: Activity): Activity =>
    userId && activity.host?.id === userId ? { ...activity, myRole: 'owner' } : activity
  return activities.map(activity => withRole(withPlace(activity)))
}
