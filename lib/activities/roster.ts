/** The people of a meeting and who of them was there, and how a past meeting is dated and summed up. */
import { listFrom, type ListAnswer } from '../client/answers'
import { api, path, withQuery } from '../client/api'
import { HOUR_MS, WEEK_MS } from '../durations'
import type { Activity, ActivityMember, PersonBasics, ShareSummary } from '../records'
import {
  addDays,
  capitalWeekday,
  dayAndMonth,
  dayAndShortMonth,
  firstNameOf,
  formatClock,
  isSameDay,
  plural,
  shortWeekday,
  type TimeInput,
  upperFirst,
} from '../text/format'

export { formatClock as clock }

const TOGETHER_MS = 6 * HOUR_MS

// ───────────── People ─────────────

export async function loadRoster(activityId: string, limit?: number): Promise<ActivityMember[]> {
  const members = withQuery(path`/activities/${activityId}/members`, { limit })
  return listFrom(await api.get<ListAnswer<ActivityMember, 'members' | 'items'>>(members), 'members', 'items')
}

/** Whether the viewer is the host or one of their helpers. */
export const isOrganising = ({ myRole }: Activity): boolean =>
  myRole === 'owner' || myRole === 'admin' || myRole === 'organizer'

export const withHost = (roster: ActivityMember[], host: PersonBasics): ActivityMember[] =>
  roster.some(({ id }) => id === host.id) ? roster : [{ ...host, membershipStatus: 'confirmed' }, ...roster]

export const hostFirst = (roster: ActivityMember[], hostId: string): ActivityMember[] => [
  ...roster.filter(({ id }) => id === hostId),
  ...roster.filter(({ id }) => id !== hostId),
]

/** The organisers' mark decides, then being the host, then the check-in. */
export const wasThere = ({ id, attended, checkedIn }: ActivityMember, hostId?: string): boolean =>
  attended ?? (id === hostId || checkedIn === true)

/** `marks` are taps that are not saved yet; they win over what the roster says. */
export function whoCount(
  roster: ActivityMember[],
  hostId: string | undefined,
  marks: Record<string, boolean>,
): { on: string[]; of: number } {
  const on = roster.filter(member => marks[member.id] ?? wasThere(member, hostId)).map(({ id }) => id)
  return { on, of: roster.length }
}

interface RosterCounts {
  signedUp: number
  confirmed: number
  /** null while nobody is marked or checked in. */
  came: number | null
}

export function rosterCounts(roster: ActivityMember[], hostId: string): RosterCounts {
  const isMarked = roster.some(({ attended, checkedIn }) => attended != null || checkedIn)
  return {
    signedUp: roster.length,
    confirmed: roster.filter(({ id, membershipStatus }) => membershipStatus === 'confirmed' || id === hostId).length,
    came: isMarked ? roster.filter(member => wasThere(member, hostId)).length : null,
  }
}

export const whoHeading = ({ came }: RosterCounts): string => (came === null ? 'Кто записался' : 'Кто был')

/** Записался 21 человек, Записалось 5 человек */
export const signedUpLine = (count: number): string =>
  plural(count, `Записался ${count} человек`, `Записалось ${count} человека`, `Записалось ${count} человек`)

export const trophyCardTitle = ({ came, signedUp }: RosterCounts): string =>
  came === null ? signedUpLine(signedUp) : `Нас было ${came}`

/** Said only when enough people answered, and most of them kindly. */
export function repeatLine(repeat: ShareSummary['repeat']): string | null {
  if (!repeat) return null
  const { answered, yes } = repeat
  return answered >= 2 && yes >= 2 && yes / answered >= 0.6 ? `${yes} из ${answered} ответивших пошли бы снова` : null
}

/** Анна не ответил(а); Анна, Борис и ещё 1 не ответили */
export function unansweredLine(people: readonly Pick<ActivityMember, 'name'>[]): string {
  const [first, second, ...others] = people.map(({ name }) => firstNameOf(name))
  if (second === undefined) return `${first} не ответил(а)`
  return `${first}, ${second}${others.length > 0 ? ` и ещё ${others.length}` : ''} не ответили`
}

// ───────────── Dates ─────────────

/** Пн 3 мар */
export const shortDate = (date: Date): string => `${capitalWeekday(date)} ${dayAndShortMonth(date)}`

/** Пн 3 марта */
export const longDate = (date: Date): string => `${capitalWeekday(date)} ${dayAndMonth(date)}`

/** пн 3 марта, to follow other words */
export const lowerLongDate = (time: TimeInput): string => longDate(new Date(time)).toLowerCase()

/** The next two weekly repeats, the first at least a week after the start. */
export function nextDates(start: TimeInput, now: TimeInput = Date.now()): Date[] {
  const startMs = new Date(start).getTime()
  if (Number.isNaN(startMs)) return []
  const weeksPassed = Math.floor((new Date(now).getTime() - startMs) / WEEK_MS)
  const firstMs = startMs + Math.max(1, weeksPassed + 1) * WEEK_MS
  return [new Date(firstMs), new Date(firstMs + WEEK_MS)]
}

/** сегодня, вчера, пн 3 марта */
function pastDayName(date: Date, now: TimeInput): string {
  if (isSameDay(date, now)) return 'сегодня'
  if (isSameDay(date, addDays(now, -1))) return 'вчера'
  return `${shortWeekday(date)} ${dayAndMonth(date)}`
}

/** вчера 19:00, пн 3 марта 19:00 */
export const pastWhen = (time: TimeInput, now: TimeInput = Date.now()): string =>
  `${pastDayName(new Date(time), now)} ${formatClock(time)}`

/** Вчера, Пн 3 марта */
export const pastDay = (time: TimeInput, now: TimeInput = Date.now()): string =>
  upperFirst(pastDayName(new Date(time), now))

interface PastCounts {
  canEdit: boolean
  came?: number | null
  serverCount?: number | null
}

/** ПРОШЛА · вчера 19:00 · нас было 4. Those who mark attendance see their own count at once. */
export function pastPillLabel(time: TimeInput, now: TimeInput, { canEdit, came, serverCount }: PastCounts): string {
  const count = (canEdit ? came : (serverCount ?? came)) ?? 0
  return `ПРОШЛА · ${pastWhen(time, now)}${count > 0 ? ` · нас было ${count}` : ''}`
}

/** Whether people may still be sitting together. */
export const stillTogether = (end: TimeInput, now: TimeInput = Date.now()): boolean =>
  new Date(now).getTime() - new Date(end).getTime() < TOGETHER_MS
