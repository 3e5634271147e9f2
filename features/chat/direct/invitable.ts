import { getActivity } from '@/lib/activities/api'
import { listMyActivities, myNext, wasMineAskedFor } from '@/lib/activities/mine'
import { DEFAULT_DURATION_MS, meetingPhase } from '@/lib/activities/phases'
import { isOrganising } from '@/lib/activities/roster'
import { unlessGone } from '@/lib/client/api'
import type { Activity } from '@/lib/records'
import { toMs } from '@/lib/text/format'

const MOST_OFFERED = 8

/** Those of the user's meetings to which they may invite somebody, and that aren't over. */
export const invitableOf = (activities: Activity[], now = Date.now()): Activity[] =>
  activities
    .filter(isOrganising)
    .filter(({ status }) => status === 'upcoming' || status === 'ongoing')
    .filter(({ startsAt }) => toMs(startsAt) > now - DEFAULT_DURATION_MS)
    // What is known of its status may be older than its end.
    .filter(({ startsAt, endsAt }) => meetingPhase(startsAt, endsAt, now) !== 'after')

/**
 * Those to which the person doesn't go yet, as they are by now: another device may have cancelled some. Only if none at
 * all is known, all ever are read.
 */
export async function listInvitable(userId: string): Promise<Activity[]> {
  const goes = ({ host, people }: Activity) => [host, ...(people ?? [])].some(({ id }) => id === userId)
  const mine = invitableOf(wasMineAskedFor() ? myNext() : [])
  const likely = mine.sort((a, b) => Number(goes(a)) - Number(goes(b))).slice(0, MOST_OFFERED)
  const known = await Promise.all(likely.map(({ id }) => unlessGone(getActivity(id))))
  const invitable = invitableOf(known.flatMap(activity => activity ?? []))
  const all = invitable.length > 0 ? invitable : invitableOf(await listMyActivities('host'))
  return all.filter(activity => !goes(activity)).slice(0, MOST_OFFERED)
}
