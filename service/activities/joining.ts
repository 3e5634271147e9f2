/** Coming into a meeting and out of it: invitations, requests, seats and the queue. */
import type { DebriefDemand, JoinStatus, MembershipStatus } from '@/lib/records'

import { blockingDebrief } from '../after/debriefs'
import { addSystemLine } from '../chats/writing'
import { moscowWhenShort } from '../core/clock'
import { Refusal } from '../core/refusals'
import { notify } from '../notifications/live'
import { accountOf, fullName } from '../people/rules'
import type { World } from '../world'
import { newMembership } from './add'
import type { InviteCode, Membership, StoredActivity } from './records'
import {
  canEdit,
  canHelp,
  canKeepSeat,
  freeSeats,
  isInside,
  isOpen,
  membershipStatusOf,
  queueOf,
  statusOf,
} from './rules'

const nameOf = (world: World, userId: string): string => fullName(accountOf(world, userId))

/** The person's tie to the meeting, made when there is none yet. */
export function membershipOf({ members }: StoredActivity, userId: string): Membership {
  let membership = members.get(userId)
  if (!membership) {
    membership = newMembership()
    members.set(userId, membership)
  }
  return membership
}

export function setStatus(world: World, activity: StoredActivity, userId: string, status: MembershipStatus): void {
  const membership = membershipOf(activity, userId)
  membership.status = status
  membership.since = world.clock.now()
}

/** What the app is told of a join, once the person has a place, a request or a number in the queue. */
function joinStatusOf(world: World, activity: StoredActivity, userId: string): JoinStatus | undefined {
  const status = membershipStatusOf(world, activity, userId)
  if (status === 'confirmed') return 'joined'
  return status === 'joined' || status === 'pending' || status === 'waitlisted' ? status : undefined
}

/** Gives a place, whether or not one is free. */
export function letIn(world: World, activity: StoredActivity, userId: string): void {
  setStatus(world, activity, userId, 'joined')
  const name = nameOf(world, userId)
  addSystemLine(world, activity.id, `${name} теперь с нами`)
  notify(world, activity.hostId, {
    type: 'member_joined',
    title: `${name} идёт`,
    body: activity.title,
    actorId: userId,
    data: { activityId: activity.id, userId },
  })
}

export function refuseClosed(world: World, activity: StoredActivity): void {
  if (!isOpen(world, activity)) throw new Refusal(409, 'ACTIVITY_CLOSED', 'Эта встреча уже закончилась или отменена')
}

function refuseWithoutDebrief(world: World, userId: string): void {
  const past = blockingDebrief(world, userId)
  if (past) {
    const demand: DebriefDemand = { activityId: past.id, title: past.title }
    throw new Refusal(409, 'DEBRIEF_REQUIRED', `Сначала расскажите, как прошла встреча: ${past.title}`, demand)
  }
}

/** The seat that a friend keeps, when this link leads to it and nobody has taken it yet. */
function seatBehind(world: World, activity: StoredActivity, invite: InviteCode | undefined) {
  const seat = invite?.takesSeat ? activity.friendSeats.get(invite.inviterId) : undefined
  return seat?.friendId === null && canKeepSeat(world, activity) ? seat : undefined
}

/** Until the start there is always the queue. */
export const hasRoom = (world: World, activity: StoredActivity): boolean =>
  isOpen(world, activity) && (freeSeats(world, activity) > 0 || statusOf(world, activity) === 'upcoming')

export const full = (): Refusal => new Refusal(409, 'ACTIVITY_FULL', 'Мест больше нет')

/** `code` comes with an invite link. */
export function join(world: World, activity: StoredActivity, userId: string, code?: string): JoinStatus {
  refuseClosed(world, activity)
  const present = joinStatusOf(world, activity, userId)
  if (present) return present
  refuseWithoutDebrief(world, userId)

  const membership = membershipOf(activity, userId)
  const link = world.inviteCodes.get(code ?? '')
  const invite = link?.activityId === activity.id && link.inviterId !== userId ? link : undefined
  // A refused person needs an invitation of their own: any link would undo the refusal.
  if (membership.status === 'rejected' && !membership.invitedById) {
    throw new Refusal(403, 'REQUEST_REJECTED', 'Организатор отклонил вашу заявку')
  }
  if (invite && canHelp(activity, invite.inviterId)) membership.invitedById ??= invite.inviterId
  const seat = seatBehind(world, activity, invite)
  if (seat) {
    seat.friendId = userId
    letIn(world, activity, userId)
    return 'joined'
  }

  // Whoever waited until the start had been let in already.
  const isExpected = membership.invitedById !== null || membership.role !== null || membership.status === 'waitlisted'
  if (activity.visibility === 'inviteOnly' && !isExpected) {
    throw new Refusal(403, 'INVITE_ONLY', 'Сюда можно только по приглашению')
  }
  if (activity.requiresApproval && !isExpected) {
    ask(world, activity, userId)
    return 'pending'
  }
  if (!hasRoom(world, activity)) throw full()
  if (freeSeats(world, activity) > 0) {
    letIn(world, activity, userId)
    return 'joined'
  }
  setStatus(world, activity, userId, 'waitlisted')
  return 'waitlisted'
}

function ask(world: World, activity: StoredActivity, userId: string): void {
  setStatus(world, activity, userId, 'pending')
  const editors = [...activity.members.keys()].filter(id => canEdit(activity, id))
  for (const editorId of editors) {
    notify(world, editorId, {
      type: 'join_request',
      title: `${nameOf(world, userId)} хочет присоединиться`,
      body: activity.title,
      actorId: userId,
      data: { activityId: activity.id, userId },
    })
  }
}

/** Until the start a seat that comes free goes to whoever waits longest. */
export function fillSeats(world: World, activity: StoredActivity): void {
  while (isOpen(world, activity) && freeSeats(world, activity) > 0) {
    const next = queueOf(world, activity)[0]
    if (!next) return
    letIn(world, activity, next)
    notify(world, next, {
      type: 'waitlist_seat',
      title: 'Место освободилось — вы идёте',
      body: activity.title,
      data: { activityId: activity.id },
    })
  }
}

/** Also takes back a request, a place in the queue or an invitation. */
export function leave(world: World, activity: StoredActivity, userId: string): void {
  if (userId === activity.hostId) {
    throw new Refusal(409, 'OWNER_STAYS', 'Организатор не может уйти со своей встречи. Её можно отменить')
  }
  const membership = activity.members.get(userId)
  if (!membership) return
  const wasInside = isInside(activity, userId)
  // A refusal is remembered: leaving is no way around it.
  if (membership.status !== 'rejected') setStatus(world, activity, userId, 'left')
  Object.assign(membership, { role: null, invitedById: null, checkedInAt: null, attended: null })
  activity.sharing.delete(userId)
  if (activity.friendSeats.get(userId)?.friendId === null) activity.friendSeats.delete(userId)
  for (const [keeperId, seat] of activity.friendSeats)
    if (seat.friendId === userId) activity.friendSeats.delete(keeperId)
  if (!wasInside) return

  const name = nameOf(world, userId)
  addSystemLine(world, activity.id, `${name} не сможет прийти`)
  notify(world, activity.hostId, {
    type: 'member_left',
    title: `${name} не придёт`,
    body: activity.title,
    actorId: userId,
    data: { activityId: activity.id, userId },
  })
  fillSeats(world, activity)
}

/** Reminds everybody who hasn't said yet that they are coming. */
export function askWhoComes(world: World, { id, title, startsAt, members }: StoredActivity): void {
  for (const [userId, { status }] of members) {
    if (status !== 'joined') continue
    notify(world, userId, {
      type: 'confirm_request',
      title: `${moscowWhenShort(startsAt)}. Вы придёте?`,
      body: title,
      data: { activityId: id },
    })
  }
}

/** The person's own word that they are coming. */
export function confirm(world: World, activity: StoredActivity, userId: string): void {
  refuseClosed(world, activity)
  const membership = activity.members.get(userId)
  if (!membership || !isInside(activity, userId)) throw new Refusal(409, 'NOT_MEMBER', 'Вы не записаны на эту встречу')
  membership.status = 'confirmed'
}
