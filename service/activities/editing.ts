/** What a host may decide about a meeting, and who hears of a change. */
import { DAY_MS, MINUTE_MS } from '@/lib/durations'
import type { ActivityWrite } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'

import { moscowWhen } from '../core/clock'
import { forbidden, invalid, Refusal } from '../core/refusals'
import { notify } from '../notifications/live'
import type { Account } from '../people/records'
import type { World } from '../world'
import { addActivity } from './add'
import { invitationText } from './inviting'
import { askWhoComes, fillSeats, refuseClosed } from './joining'
import type { StoredActivity } from './records'
import { canEdit, canHostAt, canHostFor, isOpen, isWaiting, placeNameFor, roleOf, seriesIdOf, startOf } from './rules'

export function refusePastStart(world: World, startsAt: string): void {
  // Starts are whole minutes: "now" may already be some seconds ago.
  if (Date.parse(startsAt) <= world.clock.now() - MINUTE_MS) {
    throw new Refusal(422, 'STARTS_IN_PAST', 'Это время уже прошло. Выберите другое')
  }
}

function refuseEarlyEnd({ startsAt, endsAt }: Pick<StoredActivity, 'startsAt' | 'endsAt'>): void {
  if (endsAt && endsAt <= startsAt) throw invalid('Встреча не может закончиться раньше, чем начнётся')
}

function refuseForeign(world: World, { id }: Account, { userPlaceId, communityId }: Partial<ActivityWrite>): void {
  if (userPlaceId && !canHostAt(world, userPlaceId, id)) {
    throw forbidden('Это место может выбрать только его хозяин')
  }
  if (communityId && !canHostFor(world, communityId, id)) {
    throw forbidden('От имени сообщества встречи создают только его организаторы')
  }
}

/** A place comes whole: its name, its point and what it refers to. */
function placeOf({ place, lat, lng, placeId = null, userPlaceId = null, placeTbd }: Partial<ActivityWrite>) {
  if (!place) return undefined
  if (lat === undefined || lng === undefined) throw invalid('Покажите место на карте')
  return { place, lat, lng, placeId, userPlaceId, placeTbd: placeTbd === true }
}

export function createActivity(world: World, host: Account, write: ActivityWrite): StoredActivity {
  const { groupId, createdVia, ...settings } = write
  const place = placeOf(write)
  if (!place) throw invalid('Выберите место встречи')
  refusePastStart(world, write.startsAt)
  refuseEarlyEnd(write)
  refuseForeign(world, host, write)
  const isOwnSeries = [...world.activities.values()].some(
    activity => seriesIdOf(activity) === groupId && canEdit(activity, host.id),
  )
  return addActivity(world, { ...settings, ...place, hostId: host.id, groupId: (isOwnSeries && groupId) || null })
}

/** Changes only what is sent. */
export function editActivity(
  world: World,
  activity: StoredActivity,
  editor: Account,
  changes: Partial<ActivityWrite>,
): void {
  const { place: _place, placeId, userPlaceId, lat, lng, placeTbd, groupId, createdVia, ...settings } = changes
  const { startsAt, communityId } = settings
  const newPlace = placeOf(changes)
  const isMoved = startsAt !== undefined && startsAt !== activity.startsAt
  const isElsewhere = newPlace !== undefined && newPlace.place !== activity.place
  if (isMoved) refusePastStart(world, startsAt)
  refuseEarlyEnd({ ...activity, ...settings })
  // Forms send back what they read: that stays allowed for helpers, too.
  refuseForeign(world, editor, {
    userPlaceId: userPlaceId === activity.userPlaceId ? null : userPlaceId,
    communityId: communityId === activity.communityId ? null : communityId,
  })

  Object.assign(activity, settings, newPlace)
  if (isMoved) {
    // They gave their word for another time.
    for (const [id, member] of activity.members)
      if (id !== activity.hostId && member.status === 'confirmed') member.status = 'joined'
    // «Приду» would confirm an hour that they haven't seen.
    world.inbox = world.inbox.filter(({ type, data }) => type !== 'confirm_request' || data?.activityId !== activity.id)
    for (const entry of world.inbox)
      if (entry.type === 'invitation' && entry.data?.activityId === activity.id) entry.body = invitationText(activity)
  }
  // Whoever looks at a place tells which one it is; a known one stays.
  if (!newPlace && placeId && !activity.placeId && !activity.userPlaceId) activity.placeId = placeId
  // To its guests news of it would sound as if it took place after all.
  if (activity.cancelled) return

  if (isMoved || isElsewhere) {
    const oneTitle = isMoved ? 'Новое время встречи' : 'Новое место встречи'
    for (const userId of concerned(activity)) {
      const changed = [isMoved && moscowWhen(activity.startsAt), isElsewhere && placeNameFor(world, activity, userId)]
      notify(world, userId, {
        type: 'activity_changed',
        title: isMoved && isElsewhere ? 'Новые время и место встречи' : oneTitle,
        body: `${activity.title}: ${dotted(...changed)}`,
        actorId: editor.id,
        data: { activityId: activity.id },
      })
    }
  }
  // Else the question falls due in its own time.
  if (isMoved && startOf(activity) - DAY_MS <= world.passedUntil) askWhoComes(world, activity)
  fillSeats(world, activity)
}

/** Everybody who goes, helps, waits, has asked or is invited. */
const concerned = (activity: StoredActivity): string[] =>
  [...activity.members.keys()].filter(id => roleOf(activity, id) !== undefined || isWaiting(activity, id))

export function cancelActivity(world: World, activity: StoredActivity, reason: string): void {
  refuseClosed(world, activity)
  tellOfCancellation(world, activity, reason)
  activity.cancelled = true
  activity.cancelReason = reason
  activity.sharing.clear()
}

/** The chat goes, too. */
export function deleteActivity(world: World, activity: StoredActivity): void {
  if (isOpen(world, activity)) tellOfCancellation(world, activity, 'Организатор удалил встречу')
  world.activities.delete(activity.id)
  world.chats.delete(activity.id)
}

function tellOfCancellation(world: World, activity: StoredActivity, reason: string): void {
  for (const userId of concerned(activity)) {
    notify(world, userId, {
      type: 'activity_cancelled',
      title: `Отменена встреча: ${activity.title}`,
      body: dotted(moscowWhen(activity.startsAt), reason),
      actorId: activity.hostId,
      data: { activityId: activity.id },
    })
  }
}
