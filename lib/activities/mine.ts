import { watchSession } from '../account/deviceWipe'
import { path, unlessGone, withQuery } from '../client/api'
import { hasChangedSince } from '../client/changes'
import { nextMoment } from '../client/requests'
import { listScheduledNotifications } from '../device/background/notifications'
import { HOUR_MS } from '../durations'
import type { Activity } from '../records'
import { toMs } from '../text/format'
import { getActivity } from './api'
import { byStart } from './feed/weekPlan'
import { listActivities } from './lists'
import { cancelReminder, scheduleReminder } from './reminder'

export type MySide = 'guest' | 'host'

/** The meetings with a reminder on this device may have been changed on another one, or be gone. */
async function renewReminders(known: Activity[]): Promise<void> {
  const isSameSession = watchSession()
  // The app schedules nothing else.
  for (const id of await listScheduledNotifications().catch(() => [])) {
    // One that the list lacks may be gone.
    const activity = known.find(one => one.id === id) ?? (await unlessGone(getActivity(id)).catch(() => undefined))
    if (!isSameSession()) return
    if (activity === null || activity?.status === 'cancelled') await cancelReminder(id)
    else if (activity) await scheduleReminder(id, activity)
  }
}

/** The user's meetings, in no order. Past and cancelled ones too: after years, megabytes. */
export const listMyActivities = async (role?: MySide): Promise<Activity[]> =>
  (await listActivities(withQuery(path`/me/activities`, { role }))).items

/** To come, under way, or begun so lately that its people may still share where they are. */
export const isNext = ({ status, startsAt, trackingHours }: Activity, now = Date.now()): boolean =>
  status !== 'cancelled' && (status !== 'completed' || now < toMs(startsAt) + (trackingHours || 24) * HOUR_MS)

/** The first to start leads. */
export async function listMyNext(): Promise<Activity[]> {
  const askedAt = nextMoment()
  const mine = await listMyActivities()
  // A meeting that was published or moved here meanwhile has its reminder already.
  if (!hasChangedSince(askedAt)) void renewReminders(mine)
  return mine.filter(activity => isNext(activity)).sort(byStart)
}
