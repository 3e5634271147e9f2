import { listFrom, type ListAnswer } from '@/lib/answers'
import { api, path, withQuery } from '@/lib/api'
import { radiusMeters, type UserPrefs } from '@/lib/feedPrefs'
import { pickFirstMeetings } from '@/lib/firstMeeting'
import { DEFAULT_COORDS } from '@/lib/location'
import { cityCenter, userCoordsOrNull } from '@/lib/locationChoice'
import type { Activity } from '@/lib/records'

interface Wishes {
  country?: string | null
  city?: string | null
  interests: readonly string[]
  prefs: UserPrefs
}

export interface FirstMeetings {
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
  const answer = await api.get<ListAnswer<Activity, 'items' | 'activities'>>(
    withQuery(path`/activities`, { lat, lng, radius: radiusMeters(prefs) }),
  )
  return {
    meetings: pickFirstMeetings(listFrom(answer, 'items', 'activities'), interests),
    isNearDevice: position !== null,
    isPlaceKnown: center !== null,
  }
}
