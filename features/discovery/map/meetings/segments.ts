/** The stretches of time that the map can be narrowed to. */
import { meetingPhase } from '@/lib/activities/phases'
import { WEEK_MS } from '@/lib/durations'
import type { Activity } from '@/lib/records'
import { isSameDay, toMs } from '@/lib/text/format'

/**
 * The tabs and the Segment type both derive from this list, so a new entry also needs a label and
 * a rule in inSegment.
 */
export const SEGMENTS = ['now', 'today', 'weekend'] as const
export type Segment = (typeof SEGMENTS)[number]

export const SEGMENT_LABELS: Record<Segment, string> = { now: 'Сейчас', today: 'Сегодня', weekend: 'Выходные' }

/**
 * Numbers as getDay gives them, where Sunday is 0.
 */
const SATURDAY_AND_SUNDAY = [6, 0]

export function inSegment(
  { startsAt, endsAt }: Pick<Activity, 'startsAt' | 'endsAt'>,
  segment: Segment | null,
  now = Date.now(),
): boolean {
  if (!segment) return true
  const phase = meetingPhase(startsAt, endsAt, now)
  if (segment === 'now') return phase === 'now'
  // Meetings that are over are dropped before the day is compared; otherwise this morning's would
  // still count as today's.
  if (phase === 'after') return false
  if (segment === 'today') return isSameDay(startsAt, now)
  return SATURDAY_AND_SUNDAY.includes(new Date(startsAt).getDay()) && toMs(startsAt) <= now + WEEK_MS
}
