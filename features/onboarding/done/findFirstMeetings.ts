import { pickFirstMeetings } from '@/lib/activities/feed/firstMeeting'
import { radiusMeters, type UserPrefs } from '@/lib/activities/feed/prefs'
import { listActivities } from '@/lib/activities/lists'
import { path, withQuery } from '@/lib/client/api'
import { DEFAULT_COORDS } from '@/lib/geo/location'
import { cityCenter, userCoordsOrNull } from '@/lib/geo/locationChoice'
import type { Activity } from '@/lib/records'

interface Wishes {
  country?: string | null
  city?: string | null
  interests: readonly string[]
  prefs: UserPrefs
}

export interface FirstMeetings {
  /** Nobody knows whether there are any. */
  failed?: boolean
  /** At most three, the best first. */
  meetings: Activity[]
  /** Found around the device, not around the city. */
  isNearDevice: boolean
  /** Neither is known when false: the search went to the default point. */
  isPlaceKnown: boolean
}

/** The meetings offered to a newcomer, near the device or else in their city. */
export async function findFirstMeetings({ country, city, interests, prefs }: Wishes): Promise<FirstMeetings> {
  const position = await userCoordsOrNull()
  const center = position ?? (await cityCenter(country, city))
  const { lat, lng } = center ?? DEFAULT_COORDS
  const { items } = await listActivities(withQuery(path`/activities`, { lat, lng, radius: radiusMeters(prefs) }))
  return {
    meetings: pickFirstMeetings(items, interests),
    isNearDevice: position !== null,
    isPlaceKnown: center !== null,
  }
}
