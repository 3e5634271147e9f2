/** Invitations into a meeting, by name and by link, and the answers to requests. */
import { moscowWhen } from '../core/clock'
import { notFound, Refusal } from '../core/refusals'
import { notify } from '../notifications/live'
import { metBy } from '../people/profiles'
import type { Account } from '../people/records'
import { accountOf, circleOf, fullName, isBlocked } from '../people/rules'
import type { World } from '../world'
import { full, hasRoom, join, letIn, membershipOf, refuseClosed, setStatus } from './joining'
import type { InviteCode, StoredActivity } from './records'
import { freeSeats, isHidden, isInside, isOwner } from './rules'

const INVITATIONS_OPEN = 100

const hasOpenInvitation = (activity: StoredActivity, userId: string): boolean =>
  Boolean(activity.members.get(userId)?.invitedById) && !isInside(activity, userId)

/** How many more may be invited now. */
export const invitationsLeft = (activity: StoredActivity): number =>
  Math.max(0, INVITATIONS_OPEN - [...activity.members.keys()].filter(id => hasOpenInvitation(activity, id)).length)

export const isInvited = (activity: StoredActivity, userId: string): boolean =>
  isInside(activity, userId) || hasOpenInvitation(activity, userId)

const hasSeatWith = ({ activities }: World, userId: string, hostId: string): boolean =>
  [...activities.values()].some(activity => isOwner(activity, hostId) && isInside(activity, userId))

/** Who doesn't take invitations from strangers finds them in the app, but gets no push. */
const wantsToHear = (world: World, { id, privacy }: Account, inviterId: string): boolean =>
  privacy.invitesFromAll ||
  circleOf(world, id).has(inviterId) ||
  metBy(world, id).includes(inviterId) ||
  hasSeatWith(world, id, inviterId)

export const invitationText = ({ title, startsAt }: StoredActivity): string => `${title}: ${moscowWhen(startsAt)}`

/** Whoever is invited or inside already stays as they are. `waited`: all of them have asked for such a seat. */
export function invite(
  world: World,
  activity: StoredActivity,
  inviter: Account,
  userIds: string[],
  { waited = false } = {},
): void {
  const mayCome = (id: string) => !isBlocked(world, id, inviter.id) && !isHidden(world, activity, id)
  const newcomers = [...new Set(userIds)].filter(id => !isInvited(activity, id) && mayCome(id))
  if (newcomers.length > invitationsLeft(activity)) {
    throw new Refusal(422, 'INVITATIONS_FULL', `Больше ${INVITATIONS_OPEN} приглашений сразу не отправить`)
  }
  for (const userId of newcomers) {
    const membership = membershipOf(activity, userId)
    membership.invitedById = inviter.id
    if (membership.status === 'pending' && hasRoom(world, activity)) {
      approve(world, activity, userId)
      continue
    }
    // An earlier refusal is forgotten.
    if (membership.status !== 'waitlisted') membership.status = null
    notify(world, userId, {
      type: 'invitation',
      title: `${fullName(inviter)} зовёт вас`,
      body: invitationText(activity),
      actorId: inviter.id,
      data: { activityId: activity.id },
      quiet: !waited && !wantsToHear(world, accountOf(world, userId), inviter.id),
    })
  }
}

/** The same code each time for the same link. */
export function inviteCode(world: World, invite: InviteCode): string {
  const isSame = (other: InviteCode) =>
    other.inviterId === invite.inviterId &&
    other.activityId === invite.activityId &&
    other.takesSeat === invite.takesSeat
  const known = [...world.inviteCodes].find(([, other]) => isSame(other))
  const code = known?.[0] ?? world.chance.id().replaceAll('-', '').slice(0, 12)
  world.inviteCodes.set(code, invite)
  return code
}

// ───────────── Requests ─────────────

/** In a full meeting the person goes to the end of the queue, until the start. */
export function approve(world: World, activity: StoredActivity, userId: string): void {
  const status = activity.members.get(userId)?.status
  if (status === 'joined' || status === 'confirmed' || status === 'waitlisted') return
  if (status !== 'pending') throw notFound('Этой заявки больше нет')
  refuseClosed(world, activity)
  if (!hasRoom(world, activity)) throw full()
  const hasSeat = freeSeats(world, activity) > 0
  if (hasSeat) letIn(world, activity, userId)
  else setStatus(world, activity, userId, 'waitlisted')
  notify(world, userId, {
    type: 'join_approved',
    title: hasSeat ? 'Вашу заявку приняли' : 'Заявку приняли, вы в листе ожидания',
    body: activity.title,
    data: { activityId: activity.id },
  })
}

export function reject(world: World, activity: StoredActivity, userId: string): void {
  const status = activity.members.get(userId)?.status
  if (status === 'rejected') return
  if (status !== 'pending') throw notFound('Этой заявки больше нет')
  setStatus(world, activity, userId, 'rejected')
  membershipOf(activity, userId).invitedById = null
  notify(world, userId, {
    type: 'join_rejected',
    title: 'Заявку отклонили',
    body: activity.title,
    data: { activityId: activity.id },
  })
}

/** Places somebody new where the link led that brought them here. */
export function welcomeNewcomer(world: World, newcomer: Account, code = ''): void {
  const invite = world.inviteCodes.get(code)
  const activity = world.activities.get(invite?.activityId ?? '')
  if (!invite || !activity) return
  try {
    const status = join(world, activity, newcomer.id, code)
    newcomer.welcome = { activityId: activity.id, status, inviterId: invite.inviterId }
  } catch (error) {
    // The meeting may be over or closed by now; the sign-in goes on.
    if (!(error instanceof Refusal)) throw error
  }
}
