/** Which of the meetings that the user hosted is still worth showing off. */
import { DAY_MS } from '@/lib/durations'
import type { Activity } from '@/lib/records'
import { toMs } from '@/lib/text/format'

export const TROPHY_DAYS = 7

/** The latest one that took place, if it began within the last days. */
export function pickTrophyMeeting<Meeting extends Pick<Activity, 'status' | 'startsAt'>>(
  meetings: readonly Meeting[],
  now = Date.now(),
): Meeting | null {
  const recent = meetings.filter(
    ({ status, startsAt }) => status === 'completed' && toMs(startsAt) >= now - TROPHY_DAYS * DAY_MS,
  )
  return recent.sort((a, b) => toMs(b.startsAt) - toMs(a.startsAt))[0] ?? null
}
