/** What a guest is told on the eve of a meeting and while it runs. */
import { clockLabel, meetingPillLabel } from '@/lib/activities/phases'
import { spokenAnswer } from '@/lib/activities/roster'
import { seatsLeft } from '@/lib/activities/seats'
import { MINUTE_MS } from '@/lib/durations'
import type { Activity, ActivityMember } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { firstNameOf, isSameDay, toMs, twoDigits } from '@/lib/text/format'
import type { Face as FaceItem } from '@/ui/faces/FaceRow'
import { freeSeatsFace } from '@/ui/faces/freeSeatsFace'

export type DayPhase = 'eve' | 'now'

/** Undefined while the service has not named anybody. */
type Roster = ActivityMember[] | undefined

/**
 * The host, the viewer and others, at most `max`, then the free seats. Filled are those who confirmed, later those who
 * came.
 */
export function buildFaces(
  activity: Activity,
  roster: Roster,
  phase: DayPhase,
  max: number,
  meId?: string,
): FaceItem[] {
  const { host, capacity, heldSeats } = activity
  const people: ActivityMember[] = roster?.length ? roster : (activity.people ?? [])
  const rank = ({ id }: ActivityMember) => [meId, host.id].indexOf(id)

  const faces = [...people]
    .sort((a, b) => rank(b) - rank(a))
    .slice(0, max)
    .map(({ id, name, initials, avatarUrl, membershipStatus, arrived }): FaceItem => {
      const isHost = id === host.id
      const here = phase === 'now' && arrived === true ? 'на месте' : undefined
      const confirmed = phase === 'now' ? !!here : isHost || membershipStatus === 'confirmed'
      return {
        id,
        name: firstNameOf(name),
        initials,
        avatarUrl,
        confirmed,
        faded: !confirmed,
        role: isHost ? 'ведёт' : here,
        state: phase === 'eve' && membershipStatus ? spokenAnswer(confirmed) : here,
      }
    })

  const free = capacity ? seatsLeft({ capacity, heldSeats, goingCount: activity.goingCount, people }) : 0
  return free === 0 ? faces : [...faces, freeSeatsFace(free)]
}

/** СЕГОДНЯ 19:00 · подтвердили 3 */
export function eveLabel(startsAt: string, roster: Roster, now: number): string {
  const confirmed = roster?.filter(({ membershipStatus }) => membershipStatus === 'confirmed')
  return dotted(meetingPillLabel('eve', startsAt, now), confirmed && `подтвердили ${confirmed.length}`)
}

export function eveQuestion(startsAt: string, confirmed: boolean, now: number): string {
  const time = clockLabel(startsAt)
  if (confirmed) return `Вы подтвердили — вас ждут в ${time}`
  return isSameDay(startsAt, now) ? `Сегодня в ${time}. Придёте?` : `Завтра в ${time}. Придёте?`
}

/** СЕЙЧАС · идёт 1 ч 05 мин */
export function elapsedLabel(startsAt: string, now: number): string {
  const minutes = Math.max(0, Math.floor((now - toMs(startsAt)) / MINUTE_MS))
  if (minutes < 60) return `СЕЙЧАС · идёт ${minutes} мин`
  return `СЕЙЧАС · идёт ${Math.floor(minutes / 60)} ч ${twoDigits(minutes % 60)} мин`
}

/** null where the service does not tell of arrivals at all. */
export function arrivalsTitle(roster: Roster): string | null {
  if (!roster?.some(member => 'arrived' in member)) return null
  const count = roster.filter(({ arrived }) => arrived === true).length
  return count > 0 ? `на месте ${count}` : 'пока никто не отметился'
}
