/** Which of the user's meetings lie ahead, and how a row tells of one. */
import { byStart } from '@/lib/activities/feed/weekPlan'
import { goingWord } from '@/lib/activities/seats'
import { withoutKnown } from '@/lib/async/usePages'
import { HOUR_MS } from '@/lib/durations'
import type { Activity } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { listedWhen, toMs } from '@/lib/text/format'

/** People often stay on, and the service takes its time to close a meeting. */
const AFTERGLOW_MS = 3 * HOUR_MS

export const isPast = ({ status, startsAt, endsAt }: Activity, now: number): boolean =>
  status === 'completed' || now - toMs(endsAt ?? startsAt) > AFTERGLOW_MS

/** Both sides as one, without the cancelled ones: the coming ones, nearest first, then the past ones, latest first. */
export function profileMeetings(guest: Activity[], host: Activity[], now = Date.now()): Activity[] {
  const isOn = ({ status }: Activity) => status !== 'cancelled'
  const hosted = host.filter(isOn)
  const all = [...hosted, ...withoutKnown(guest.filter(isOn), hosted)]
  return [
    ...all.filter(activity => !isPast(activity, now)).sort(byStart),
    ...all.filter(activity => isPast(activity, now)).sort((a, b) => byStart(b, a)),
  ]
}

/** The nearest one that has not begun. */
export const nextMeeting = (activities: Activity[], now: number): Activity | undefined =>
  activities.filter(({ status, startsAt }) => status === 'upcoming' && toMs(startsAt) > now).sort(byStart)[0]

/** Завтра 19:00 · идут 3 из 6; пт 14 мар · 19:00 · записалось 5; 14 мар 2024 · записалось 5 */
export function whenLine(activity: Activity, now: number, today = now): string {
  const { status, startsAt, goingCount, peopleCount, capacity } = activity
  if (status === 'cancelled') return dotted(listedWhen(startsAt, today), 'отменена')
  const count = goingCount ?? peopleCount ?? 0
  const people = isPast(activity, now)
    ? `записалось ${count}`
    : !!capacity && `${goingWord(count)} ${count} из ${capacity}`
  return dotted(listedWhen(startsAt, today), count > 0 && people)
}
