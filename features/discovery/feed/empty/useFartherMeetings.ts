import { useAuth } from '@/lib/account/session'
import { FALLBACK_RADIUS_KM, loadPrefs } from '@/lib/activities/feed/prefs'
import { listActivities } from '@/lib/activities/lists'
import { useLoad } from '@/lib/async/useLoad'
import { path, withQuery } from '@/lib/client/api'
import { homeOrDeviceCoords } from '@/lib/geo/locationChoice'
import type { Activity, User } from '@/lib/records'

import { beyondRadius, WIDEN_LIMIT, widenedRadiusKm } from './widening'

interface Farther {
  /** How far was searched. */
  radiusKm: number
  activities: Activity[]
}

async function findFarther(country?: User['country'], city?: User['city']): Promise<Farther | null> {
  const [prefs, point] = await Promise.all([loadPrefs(), homeOrDeviceCoords(country, city)])
  const ownKm = prefs.radiusKm ?? FALLBACK_RADIUS_KM
  const radiusKm = widenedRadiusKm(ownKm)
  if (radiusKm === null) return null
  const { items } = await listActivities(
    withQuery(path`/activities`, {
      ...point,
      radius: Math.round(radiusKm * 1000),
      sort: 'distance',
      // Those within the user's own radius come first and are left out.
      limit: WIDEN_LIMIT * 2,
    }),
  )
  const activities = beyondRadius(items, ownKm)
  return activities.length > 0 ? { radiusKm, activities } : null
}

/** The nearest meetings outside the user's radius; null while there are none to show. */
export function useFartherMeetings(): Farther | null {
  const { user } = useAuth()
  const country = user?.country
  const city = user?.city
  return useLoad(() => findFarther(country, city), [country, city], { once: true }).data ?? null
}
