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
    .slice(0, MOST_OFFERED)

/** The known ones, as they are by now: another device may have cancelled some. Only without any, all ever are read. */
export async function listInvitable(): Promise<Activity[]> {
  const mine = wasMineAskedFor() ? myNext() : []
  const known = await Promise.all(invitableOf(mine).map(({ id }) => unlessGone(getActivity(id))))
  const invitable = invitableOf(known.flatMap(activity => activity ?? []))
  return invitable.length > 0 ? invitable : invitableOf(await listMyActivities('host'))
}
