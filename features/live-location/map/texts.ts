/** The wording of the live map: times, people, and why the user may not be seen. */
import type { IsoTime, LivePosition } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { addDays, counted, formatClock, formatWhenDay, isSameDay, plural } from '@/lib/text/format'

import { uncertaintyM } from '../positions'
import type { TrackingProfile } from '../recording/cadence'
import type { TaskPulse, TrackingCounters } from '../recording/counters'
import type { PersonRow, Venue } from './rules'

/** 9:05, завтра 9:05, пт 14 мар, 9:05 */
export function dayClockLabel(time: IsoTime, now: number): string {
  const day = formatWhenDay(time, now)
  const clock = formatClock(time)
  // An empty day gives an empty label, without the clock, and sharingUntilLabel relies on that to
  // stay empty too.
  if (!day) return ''
  // Today and tomorrow are recognised by the exact words of formatWhenDay. If its wording or case
  // changed, these days would fall through to the last line and keep its form with a comma.
  if (day === 'Сегодня') return clock
  if (day === 'Завтра') return `завтра ${clock}`
  return isSameDay(time, addDays(now, -1)) ? `вчера ${clock}` : `${day}, ${clock}`
}

export function sharingUntilLabel(time: IsoTime, now: number): string {
  const label = dayClockLabel(time, now)
  // Keeps an empty label empty instead of showing a lone preposition.
  return label && `до ${label}`
}

export function ageText(seconds: number): string {
  if (seconds < 90) return 'сейчас'
  const minutes = Math.round(seconds / 60)
  // Hours are rounded from the minutes already rounded: 89 minutes are 1 hour, 90 are 2. There is
  // no larger unit, so two days read as 48 hours.
  return minutes < 60 ? `${minutes} мин назад` : `${Math.round(minutes / 60)} ч назад`
}

export const venueName = ({ place }: Venue): string => place || 'Место встречи'

export function whereaboutsText({ position, distance }: PersonRow): string {
  if (!position) return 'не делится'
  const age = ageText(position.ageSeconds)
  // Only an explicit false counts, so a position without this field is treated as measured. This
  // comes before the distance, which would otherwise be shown for a point that is no longer
  // updated.
  if (position.measured === false) return `${age} · положение не обновляется`
  // The distance is null while the user's own position is unknown. The radius is then left out as
  // well, since it qualifies the distance.
  if (!distance) return age
  const radiusM = uncertaintyM(position)
  return `${age} · ${distance} от вас${radiusM ? ` ±${Math.round(radiusM)} м` : ''}`
}

export const notSharingText = (count: number): string =>
  `${counted(count, 'участник не делится', 'участника не делятся', 'участников не делятся')} геопозицией`

/** For a user who shares, but whose position at the service is old or missing. */
export function unseenWarning(mine: LivePosition | undefined, queued: number, areServicesOn: boolean): string {
  // The most specific cause goes first: points that wait to be sent explain an old position as
  // well as a missing one. The phone's settings are blamed only when there is neither a queue nor
  // a position.
  if (queued > 0) {
    const waiting = plural(queued, 'точка ждёт', 'точки ждут', 'точек ждут')
    return `Вы включили показ, но участники видят вас неточно: ${queued} ${waiting} отправки.`
  }
  if (mine) {
    return `Вы включили показ, но телефон давно не обновлял положение — участники видят вас там, где вы были ${ageText(mine.ageSeconds)}.`
  }
  return areServicesOn
    ? 'Вы включили показ, но телефон пока не записал ни одной точки — участники вас не видят. Проверьте, что приложению разрешён доступ «Всё время».'
    : 'Вы включили показ, но геолокация на телефоне выключена — записывать нечего, и участники вас не видят.'
}

/**
 * Empty strings, like the false values passed below, are dropped by dotted, so a zero count leaves
 * no gap in the line.
 */
const ifAny = (name: string, count: number): string => (count === 0 ? '' : `${name} ${count}`)

export function describeStats(stats: TrackingCounters, profile: TrackingProfile): string {
  if (stats.stat_runs === 0) {
    return 'Задача ни разу не запускалась — система её не будила либо не смогла к ней достучаться.'
  }
  // The last error is shown only beside a count above zero, for example 2 errors with the text in
  // brackets.
  const errors = ifAny('ошибок', stats.stat_error)
  // Calls, fixes and saved points are named even at 0, so that the line shows how far the fixes
  // got.
  return dotted(
    profile === 'sport' ? 'режим вело' : 'режим встречи',
    `вызовов ${stats.stat_runs}`,
    `фиксов ${stats.stat_fixes}`,
    ifAny('пустых', stats.stat_empty),
    errors && stats.lastError ? `${errors} (${stats.lastError})` : errors,
    ifAny('мимо встречи', stats.stat_no_activity),
    ifAny('неточных', stats.stat_drop_accuracy),
    ifAny('без движения', stats.stat_drop_still),
    ifAny('рывков', stats.stat_drop_speed),
    `записано ${stats.stat_saved}`,
    ifAny('отправок', stats.stat_send_try),
    ifAny('принято', stats.stat_send_ok),
    ifAny('отказов', stats.stat_send_fail),
    ifAny('выброшено', stats.stat_send_dropped),
    ifAny('перезапусков', stats.stat_restarts),
    ifAny('перезапуск отклонён', stats.stat_restart_failed),
    ifAny('задач в системе', stats.stat_registered),
    stats.lastStatus !== null && `ответ ${stats.lastStatus}`,
    stats.lastAccuracyM !== null && `точность ${stats.lastAccuracyM} м`,
  )
}

/** `periodCtx` is the process that made the period's last run. */
export function describePulse(periodCtx: string | null, pulse: TaskPulse): string {
  // Inside this function counted is the pulse's number and hides the imported function of that
  // name.
  const { ctx, entered, dbOpened, counted, finished, dbFailed } = pulse
  // The pulse lives in the memory of one process, so its figures say nothing about runs made by
  // another. Without a recorded process there is nothing to compare, and they are shown.
  if (periodCtx && periodCtx !== ctx) {
    return `тело считает другой процесс (${periodCtx} против ${ctx}) — числа ниже не о нём`
  }
  return dotted(
    `тело входило ${entered}`,
    `база открывалась ${dbOpened}`,
    `счётчик дошёл ${counted}`,
    ifAny('не завершилось', entered - finished),
    counted < entered && 'запись в базу не отвечает',
    ifAny('отказов базы', dbFailed),
  )
}
