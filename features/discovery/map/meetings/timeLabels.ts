/** How the sheet says when a meeting is. */
import { meetingPhase } from '@/lib/activities/phases'
import { MINUTE_MS } from '@/lib/durations'
import type { Activity, MapMarker } from '@/lib/records'
import { addDays, formatClock, isSameDay, type TimeInput, toMs, upperFirst, weekdayAhead } from '@/lib/text/format'

const DAY_MINUTES = 24 * 60

/** Идёт сейчас, Через 20 мин, Через 1 ч 40 мин; null when it is over, or a day or more away. */
export function untilLabel(start: TimeInput, end?: TimeInput | null, now = Date.now()): string | null {
  if (toMs(start) <= now) return meetingPhase(start, end, now) === 'now' ? 'Идёт сейчас' : null
  const minutes = Math.round((toMs(start) - now) / MINUTE_MS)
  if (minutes < 60) return `Через ${Math.max(1, minutes)} мин`
  if (!(minutes < DAY_MINUTES)) return null
  const hours = Math.floor(minutes / 60)
  return minutes % 60 >= 30 ? `Через ${hours} ч ${minutes % 60} мин` : `Через ${hours} ч`
}

/** Завтра 19:00, Сб 9:30, Сб 14 мар 9:30 */
export function farLabel(start: TimeInput, now = Date.now()): string {
  const day = isSameDay(start, addDays(now, 1)) ? 'Завтра' : upperFirst(weekdayAhead(new Date(start), now))
  return `${day} ${formatClock(start)}`
}

/** идёт сейчас, сб 9:30, сб 14 мар 9:30 */
export const rowLabel = ({ startsAt, endsAt }: Activity | MapMarker, now = Date.now()): string =>
  meetingPhase(startsAt, endsAt, now) === 'now'
    ? 'идёт сейчас'
    : `${weekdayAhead(new Date(startsAt), now)} ${formatClock(startsAt)}`
