/** Looking a little farther than the user's radius when it holds nothing. */
import type { Activity } from '@/lib/records'

const FEED_MAX_RADIUS_KM = 50
const WIDEN_FACTOR = 3
export const WIDEN_LIMIT = 5

/** null when the radius is as wide as a search gets. */
export const widenedRadiusKm = (radiusKm: number): number | null =>
  radiusKm > 0 && radiusKm < FEED_MAX_RADIUS_KM ? Math.min(radiusKm * WIDEN_FACTOR, FEED_MAX_RADIUS_KM) : null

const distanceOf = ({ distanceMeters = Infinity }: Activity): number => distanceMeters

/** The nearest ones outside the radius; those without a distance count as the farthest. */
export const beyondRadius = (activities: Activity[], radiusKm: number, limit = WIDEN_LIMIT): Activity[] =>
  activities
    .filter(activity => distanceOf(activity) > radiusKm * 1000)
    .sort((a, b) => (distanceOf(a) === distanceOf(b) ? 0 : distanceOf(a) - distanceOf(b)))
    .slice(0, limit)
