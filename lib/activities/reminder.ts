/** The device's own reminder an hour before an activity: at most one for each. Nothing here fails. */
import { cancelNotification, showNotification } from '../device/background/notifications'
import { HOUR_MS } from '../durations'
import { MEETING_START_CATEGORY } from '../push/pushPayload'
import type { Activity } from '../records'
import { dotted } from '../text/dotted'
import { toMs } from '../text/format'

const LEAD_MS = HOUR_MS

export async function cancelReminder(activityId: string): Promise<void> {
  try {
    await cancelNotification(activityId)
  } catch {}
}

/** Takes the place of the activity's earlier reminder. A start within the hour gets none. */
export async function scheduleReminder(
  activityId: string,
  { startsAt, title, place }: Pick<Activity, 'startsAt' | 'title' | 'place'>,
): Promise<void> {
  await cancelReminder(activityId)
  const atMs = toMs(startsAt) - LEAD_MS
  const reminder = {
    title: 'Встреча через час',
    body: dotted(title.trim(), place.trim()),
    data: { activityId },
    categoryIdentifier: MEETING_START_CATEGORY,
  }
  if (atMs > Date.now()) await showNotification(reminder, new Date(atMs), activityId).catch(() => {})
}
