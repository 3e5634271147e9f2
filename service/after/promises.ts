/** What people promised each other at a meeting: one record for two people, and each sees it from their side. */
import type { MeetingPromise, PromiseStatus, PromiseWrite } from '@/lib/records'

import type { StoredActivity } from '../activities/records'
import { isInside } from '../activities/rules'
import { forbidden, invalid, Refusal } from '../core/refusals'
import { notify } from '../notifications/live'
import { accountOf, basicsOf, fullName } from '../people/rules'
import type { World } from '../world'
import type { StoredPromise } from './records'

const involves = ({ fromUserId, toUserId }: StoredPromise, userId: string): boolean =>
  fromUserId === userId || toUserId === userId

/**
 * The meeting must still exist, or reading its title throws; `promisesOf` filters for that first.
 * The stored `activityId` is taken out and replaced by the short `activity`.
 */
export function promiseFor(world: World, { activityId, ...promise }: StoredPromise, viewerId: string): MeetingPromise {
  const { id, title, startsAt } = world.activities.get(activityId)!
  const isGiven = promise.fromUserId === viewerId
  return {
    ...promise,
    mine: isGiven ? 'given' : 'received',
    activity: { id, title, startsAt },
    counterpart: basicsOf(world, isGiven ? promise.toUserId : promise.fromUserId),
  }
}

/** The oldest first. Those of a deleted meeting are gone with it. */
export const promisesOf = (world: World, viewerId: string): MeetingPromise[] =>
  [...world.promises.values()]
    .filter(promise => involves(promise, viewerId) && world.activities.has(promise.activityId))
    .map(promise => promiseFor(world, promise, viewerId))

/** Makes one record for each person. */
export function writePromise(
  world: World,
  activity: StoredActivity,
  writerId: string,
  { direction, userIds, text }: PromiseWrite,
  newId = world.chance.id,
): StoredPromise[] {
  // A person named twice gets one record, and then no group id either. An empty list makes no
  // records and no refusal.
  const others = [...new Set(userIds)]
  // Everybody is checked before anything is stored, so a refusal leaves no half of a group behind.
  if (others.some(id => id === writerId || !isInside(activity, id))) throw invalid('Выберите тех, кто был с вами')
  const groupId = others.length > 1 ? newId() : undefined
  return others.map(otherId => {
    // The direction is the writer's: for `received` the other person is the one who owes.
    const [fromUserId, toUserId] = direction === 'given' ? [writerId, otherId] : [otherId, writerId]
    const promise: StoredPromise = {
      id: newId(),
      groupId,
      activityId: activity.id,
      text: text.trim(),
      fromUserId,
      toUserId,
      createdById: writerId,
      status: 'pending',
    }
    // The map keeps the order of insertion, which is what lists the oldest first.
    world.promises.set(promise.id, promise)
    return promise
  })
}

/** The one who didn't write it down learns of it. */
export function tellOfPromise(world: World, promise: StoredPromise): void {
  const { activityId, createdById: actorId, fromUserId, toUserId, text } = promise
  const isGiven = actorId === fromUserId
  notify(world, isGiven ? toUserId : fromUserId, {
    type: 'promise_made',
    title: `${fullName(accountOf(world, actorId))} ${isGiven ? 'обещает вам' : 'ждёт от вас обещанного'}`,
    body: text,
    actorId,
    data: { activityId, userId: actorId },
  })
}

/**
 * Asks who the caller is before it looks at the state, so an outsider gets the same refusal for
 * open and closed promises.
 */
export function changeStatus(promise: StoredPromise, userId: string, status: PromiseStatus): void {
  if (!involves(promise, userId)) throw forbidden('Это чужое обещание')
  // If masha notes that dima owes her something, dima may decline and masha may not. A promise
  // that he wrote down himself he cannot decline.
  const mayDecline = promise.fromUserId === userId && promise.createdById !== userId
  if (status === 'declined' && !mayDecline) throw forbidden('Отклонить можно только то, что записали за вас')
  // Done and declined are final: even setting the same status again is refused.
  if (promise.status !== 'pending') throw new Refusal(409, 'PROMISE_CLOSED', 'Это обещание уже закрыто')
  promise.status = status
}
