/** The people of a meeting, and who of them was there. */
import { listFrom, type ListAnswer } from '../client/answers'
import { api, path, withQuery } from '../client/api'
import { canHost } from '../people/rights'
import type { Activity, ActivityMember, PersonBasics } from '../records'
import { firstNameOf, plural } from '../text/format'
import { getActivity } from './api'
import { MOST_SEATS } from './seats'

/** Everybody: unless asked for more, a service may give only the first of them. */
export async function loadRoster(activityId: string): Promise<ActivityMember[]> {
  const members = withQuery(path`/activities/${activityId}/members`, { limit: MOST_SEATS })
  return listFrom(await api.get<ListAnswer<ActivityMember, 'members' | 'items'>>(members), 'members', 'items')
}

/** Whether the viewer is the host or one of their helpers. */
export const isOrganising = ({ myRole }: Activity): boolean => canHost(myRole)

/** A service may list its members without the host. While nobody knows who hosts, the list stays as it is. */
export const withHost = (roster: ActivityMember[], host?: PersonBasics): ActivityMember[] =>
  !host || roster.some(({ id }) => id === host.id) ? roster : [{ ...host, membershipStatus: 'confirmed' }, ...roster]

/** The members and the host, for whoever hasn't read the meeting. */
export async function loadPeople(activityId: string): Promise<ActivityMember[]> {
  const [roster, { host }] = await Promise.all([loadRoster(activityId), getActivity(activityId)])
  return withHost(roster, host)
}

export const hostFirst = (roster: ActivityMember[], hostId: string): ActivityMember[] => [
  ...roster.filter(({ id }) => id === hostId),
  ...roster.filter(({ id }) => id !== hostId),
]

/** What a face tells by being filled, for those who don't see it. */
export const spokenAnswer = (hasConfirmed: boolean): string =>
  hasConfirmed ? 'участие подтверждено' : 'без подтверждения'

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

export const whoHeading = ({ came }: Pick<RosterCounts, 'came'>): string =>
  came === null ? 'Кто записался' : 'Кто был'

/** Записался 21 человек, Записалось 5 человек */
export const signedUpLine = (count: number): string =>
  plural(count, `Записался ${count} человек`, `Записалось ${count} человека`, `Записалось ${count} человек`)

export const trophyCardTitle = ({ came, signedUp }: RosterCounts): string =>
  came === null ? signedUpLine(signedUp) : `Нас было ${came}`

/** Анна не ответил(а); Анна, Борис и ещё 1 не ответили */
export function unansweredLine(people: readonly Pick<ActivityMember, 'name'>[]): string {
  const [first, second, ...others] = people.map(({ name }) => firstNameOf(name))
  if (second === undefined) return `${first} не ответил(а)`
  return `${first}, ${second}${others.length > 0 ? ` и ещё ${others.length}` : ''} не ответили`
}
