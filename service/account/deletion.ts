/** Deleting an account: what it touches, and what stays of it. */
import type { DeletionSummary } from '@/lib/records'

import { cancelActivity } from '../activities/editing'
import { leave } from '../activities/joining'
import { endSeriesOf } from '../activities/repeating'
import { isInside, openActivities } from '../activities/rules'
import { tracksOf } from '../location/rules'
import type { Account } from '../people/records'
import { deleteMyPlace } from '../places/myPlaces'
import type { World } from '../world'

export function deletionSummary(world: World, { id }: Account): DeletionSummary {
  const open = openActivities(world)
  const tracks = tracksOf(world, id)
  // A bill counts once, however many shares are unpaid: either the person's own share is, or
  // anybody's in a bill that they created. Tracks of 3 and 5 points give 2 tracks and 8 points.
  return {
    hostedUpcoming: open.filter(({ hostId }) => hostId === id).length,
    memberships: open.filter(activity => activity.hostId !== id && isInside(activity, id)).length,
    openBills: [...world.bills.values()].filter(({ createdBy, participants }) =>
      participants.some(({ userId, status }) => status !== 'paid' && (userId === id || createdBy === id)),
    ).length,
    locationPoints: tracks.flat().length,
    tracks: tracks.length,
  }
}

/** Old meetings, bills and chats keep the person's place, without a name. */
export function deleteAccount(world: World, account: Account): void {
  const { id } = account
  endSeriesOf(world, id)
  // Closed meetings are passed over: cancelActivity would refuse them, and the person keeps their
  // place there. Having any membership is enough to leave, so requests and places in a queue end,
  // too.
  for (const activity of openActivities(world)) {
    if (activity.hostId === id) cancelActivity(world, activity, 'Организатор удалил профиль')
    else if (activity.members.has(id)) leave(world, activity, id)
  }
  // This goes through closed meetings as well, which the loop above doesn't reach.
  for (const { sharing } of world.activities.values()) sharing.delete(id)
  for (const place of world.myPlaces.values()) if (place.ownerId === id) deleteMyPlace(place)
  for (const { ownerId, members } of world.communities.values()) if (ownerId !== id) members.delete(id)
  world.circleLinks = world.circleLinks.filter(({ fromId, toId }) => fromId !== id && toId !== id)
  for (const [token, { userId }] of world.pushTokens) if (userId === id) world.pushTokens.delete(token)
  world.newsReaders.delete(id)
  // The record is changed in place and stays in world.accounts, so old ids still find it. Without
  // a nickname it no longer blocks that name for others.
  Object.assign(account, { deleted: true, email: '', nickname: null, avatarUrl: null, bio: null })
}
