/** Which meetings the map lists, singles out and follows. */
import { byStart, isMine } from '@/lib/activities/feed/weekPlan'
import { isNext } from '@/lib/activities/mine'
import { meetingPhase } from '@/lib/activities/phases'
import { HOUR_MS } from '@/lib/durations'
import { distanceMeters, isOnGlobe } from '@/lib/geo/geometry'
import type { Activity, Coordinates, MapMarker } from '@/lib/records'
import { folded } from '@/lib/text/folded'
import { toMs } from '@/lib/text/format'

/** Each of them costs a request with every poll. */
const LIVE_MEETINGS_MAX = 3

/** A map that was loaded so long ago no longer shows what is going on. */
export const GOOD_FOR_MS = HOUR_MS

export const hasLiveMap = (activity: Activity): boolean => !!activity.trackingEnabled && isMine(activity)

/** Those of the user's meetings whose people the map shows: the ones that start nearest to now, before or after. */
export function liveMeetingsOf(mine: Activity[], now = Date.now()): Activity[] {
  const awayMs = ({ startsAt }: Activity) => Math.abs(toMs(startsAt) - now)
  return mine
    .filter(activity => hasLiveMap(activity) && isNext(activity, now))
    .sort((a, b) => awayMs(a) - awayMs(b))
    .slice(0, LIVE_MEETINGS_MAX)
}

export function matchesQuery({ title, place }: Activity, q: string): boolean {
  const wanted = folded(q.trim())
  return [title, place].some(text => folded(text ?? '').includes(wanted))
}

/** Never of a marker that stands for several meetings: it has the times of one alone. */
export const isOver = (
  { startsAt, endsAt, count = 1 }: Pick<MapMarker, 'startsAt' | 'endsAt' | 'count'>,
  now: number,
): boolean => count === 1 && meetingPhase(startsAt, endsAt, now) === 'after'

/** The map shows no others. */
export const isOnMap = (activity: Activity): boolean =>
  isOnGlobe(activity) && activity.status !== 'completed' && activity.status !== 'cancelled'

export const nearestFirst = (activities: Activity[], point: Coordinates): Activity[] =>
  [...activities].sort((a, b) => distanceMeters(point, a) - distanceMeters(point, b))

/** The first to start of those that have not ended. */
export const nearestByTime = (activities: Activity[], now = Date.now()): Activity | undefined =>
  activities.filter(activity => !isOver(activity, now)).sort(byStart)[0]
