import { watchSession } from '../account/deviceWipe'
import { type ListAnswer, listFrom } from '../client/answers'
import { api, type ApiPath, path, unlessGone, withQuery } from '../client/api'
import { hasChangedSince } from '../client/changes'
import { nextMoment } from '../client/requests'
import { listScheduledNotifications } from '../device/background/notifications'
import type { Activity } from '../records'
import { getActivity } from './api'
import { cancelReminder, scheduleReminder } from './reminder'

export type MySide = 'guest' | 'host'

/** The meetings with a reminder on this device may have been changed on another one, or be gone. */
async function renewReminders(known: Activity[]): Promise<void> {
  const isSameSession = watchSession()
  // The app schedules nothing else.
  for (const id of await listScheduledNotifications().catch(() => [])) {
    // No list has all of them.
    const activity = known.find(one => one.id === id) ?? (await unlessGone(getActivity(id)).catch(() => undefined))
    if (!isSameSession()) return
    if (activity === null || activity?.status === 'cancelled') await cancelReminder(id)
    else if (activity) await scheduleReminder(id, activity)
  }
}

async function listMine(list: ApiPath): Promise<Activity[]> {
  const askedAt = nextMoment()
  const activities = listFrom(await api.get<ListAnswer<Activity, 'items' | 'activities'>>(list), 'items', 'activities')
  // A meeting that was published or moved here meanwhile has its reminder already.
  if (!hasChangedSince(askedAt)) void renewReminders(activities)
  return activities
}

/** The user's meetings, or those they help to run; past and cancelled ones too: after years, megabytes. */
export const listMyActivities = (role?: 'host'): Promise<Activity[]> =>
  listMine(withQuery(path`/me/activities`, { role }))

/** Those to come and under way, the next ones first: they lead any search for what suits, which here finds nothing else. */
export async function listMyNext(): Promise<Activity[]> {
  const next = await listMine(path`/activities?lat=0&lng=0&radius=1&sort=match`)
  // Measured from that point, which nobody is at.
  return next.map(activity => ({ ...activity, distanceMeters: undefined }))
}
