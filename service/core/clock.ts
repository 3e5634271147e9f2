/** The service's own clock, which tests can set, and Moscow's calendar. */
import { DAY_MS, HOUR_MS } from '@/lib/durations'
import type { Day, IsoTime } from '@/lib/records'
import { upperFirst } from '@/lib/text/format'

/** Moscow keeps one offset all year. */
const MOSCOW_OFFSET = 3 * HOUR_MS

export type Clock = ReturnType<typeof createClock>

export function createClock(source: () => number = Date.now) {
  let shift = 0
  let held: number | undefined
  const now = () => held ?? source() + shift
  return {
    now,
    iso: () => isoOf(now()),
    /** It goes on running from there. */
    set: (time: number): void => void (shift = time - source()),
    /** Does something as if it were `time`. */
    at(time: number, work: () => void): void {
      held = time
      try {
        work()
      } finally {
        held = undefined
      }
    },
  }
}

export const isoOf = (time: number): IsoTime => new Date(time).toISOString()

/** The day in Moscow. */
export const moscowDay = (time: number): Day => isoOf(time + MOSCOW_OFFSET).slice(0, 10)

/** The moment at which Moscow's clocks show `clock` ("19:30"), `days` after the day of `time`. */
export const moscowTime = (time: number, days: number, clock: string): number =>
  Date.parse(`${moscowDay(time + days * DAY_MS)}T${clock}:00+03:00`)

/** What Moscow's clocks show: "19:30". */
export const moscowClock = (time: number): string => isoOf(time + MOSCOW_OFFSET).slice(11, 16)

/** 0 is Sunday. */
export const moscowWeekday = (time: number): number => new Date(time + MOSCOW_OFFSET).getUTCDay()

const whenFormat = new Intl.DateTimeFormat('ru-RU', {
  timeZone: 'Europe/Moscow',
  weekday: 'long',
  day: 'numeric',
  month: 'long',
  hour: 'numeric',
  minute: '2-digit',
})

const dayFormat = new Intl.DateTimeFormat('ru-RU', {
  timeZone: 'Europe/Moscow',
  weekday: 'short',
  day: 'numeric',
  month: 'long',
})

/** "Сб, 14 марта, 19:30" */
export const moscowWhenShort = (time: IsoTime): string =>
  `${upperFirst(dayFormat.format(new Date(time)))}, ${moscowClock(Date.parse(time))}`

/** "суббота, 14 марта в 19:30" */
export const moscowWhen = (time: IsoTime): string => whenFormat.format(new Date(time))
