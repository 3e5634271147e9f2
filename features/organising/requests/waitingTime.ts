/*
 * Words how long a request has waited in its largest whole unit, rounding down: 61 minutes become
 * 1 hour.
 */
import { MINUTE_MS } from '@/lib/durations'
import { counted, type TimeInput, toMs } from '@/lib/text/format'

/** только что, ждёт 21 минуту, ждёт 2 дня */
export function waitingTime(requestedAt: TimeInput, nowMs: number): string {
  const minutes = Math.floor((nowMs - toMs(requestedAt)) / MINUTE_MS)
  const hours = Math.floor(minutes / 60)
  const days = Math.floor(hours / 24)
  if (days > 0) return `ждёт ${counted(days, 'день', 'дня', 'дней')}`
  if (hours > 0) return `ждёт ${counted(hours, 'час', 'часа', 'часов')}`
  if (minutes > 0) return `ждёт ${counted(minutes, 'минуту', 'минуты', 'минут')}`
  // A time in the future and an unreadable one end here too, since neither a negative number nor
  // NaN is above 0.
  return 'только что'
}
