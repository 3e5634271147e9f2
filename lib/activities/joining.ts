/** Joining an activity, from its own page and from any list: what the button says, and what follows the answer. */
import type { Href } from 'expo-router'

import { notify } from '@/ui/toast/toast'
import { api, path } from '../client/api'
import { notifyRefusal, TRY_AGAIN } from '../client/problems'
import { ifAnswered, whatBecameOf } from '../client/whatBecameOf'
import { askUser } from '../device/dialogs/askUser'
import { hapticSelection } from '../device/haptics'
import type { Activity, JoinStatus } from '../records'
import { leaveBreadcrumb } from '../telemetry/reports'
import { quoted } from '../text/quotes'
import { debriefFromError } from './after/debriefs'
import { getActivity } from './api'
import { changeMembership } from './membership'
import { type MeetingPhase, meetingPhase } from './phases'
import { joinStatusOf } from './rules'

type Navigate = (route: Href) => void

/** Old services give none. */
export type JoinAnswer = { membership?: { status?: JoinStatus } } | undefined

interface JoinOptions {
  /** Names the invitation that brought the viewer here. */
  guestRef?: string
  /** The caller shows by itself who has to wait. */
  quiet?: boolean
}

const JOIN_STATUSES: readonly unknown[] = ['joined', 'pending', 'waitlisted'] satisfies JoinStatus[]

export const isJoinStatus = (value: unknown): value is JoinStatus => JOIN_STATUSES.includes(value)

export function joinLabel({ full = false, compact = false }: { full?: boolean; compact?: boolean } = {}): string {
  if (!full) return 'Пойду'
  return compact ? 'Пойду в очередь' : 'Пойду, если освободится место'
}

export function joinFollowUp(answer: JoinAnswer): JoinStatus | null {
  const status = answer?.membership?.status
  return isJoinStatus(status) ? status : null
}

/** Asks for a seat. Gives what has come of it, as far as the service says. */
export async function joinActivity(id: string, { guestRef, quiet }: JoinOptions = {}): Promise<JoinStatus | null> {
  const body = guestRef ? { guestRef } : undefined
  const asking = api.post<JoinAnswer>(path`/activities/${id}/join`, body, { repeatable: true }).then(joinFollowUp)
  const status = await whatBecameOf(asking, async () => joinStatusOf(await getActivity(id)))
  if (status === 'waitlisted' && !quiet) notify('Вы в листе ожидания', 'Пустим, как будет место.')
  return status
}

/** Whoever joins on the eve has just said that they come: they aren't asked again. */
export const confirmOnJoin = (phase: MeetingPhase, status: JoinStatus | null): boolean =>
  phase === 'eve' && status === 'joined'

/** Tells whether the service knows now that the viewer is coming. */
export async function confirmAfterJoin(activityId: string): Promise<boolean> {
  try {
    await changeMembership(activityId, 'confirm')
    return true
  } catch {
    leaveBreadcrumb({ category: 'join', level: 'warning', message: `confirm after join failed: ${activityId}` })
    notify('Ответ «приду» не дошёл', 'Место за вами — нажмите «Приду» на встрече.')
    return false
  }
}

/**
 * Reads the meeting first, and answers it: if it was moved, only those who had joined by then were told. When that fails,
 * the screen's record tells whether this is the eve.
 */
export async function confirmOnEve(known: Activity, status: JoinStatus | null): Promise<Activity | undefined> {
  const read = await ifAnswered(getActivity(known.id))
  const { startsAt, endsAt } = read ?? known
  if (!confirmOnJoin(meetingPhase(startsAt, endsAt), status)) return read
  const isConfirmed = await confirmAfterJoin(known.id)
  return read && isConfirmed ? { ...read, myMembershipStatus: 'confirmed' } : read
}

/** Offers to look back on the past meeting that holds up this join. False when it failed for another reason. */
export function offerDebrief(error: unknown, navigate: Navigate): boolean {
  const past = debriefFromError(error)
  if (!past) return false
  const message = `Встреча ${quoted(past.title)} ещё не разобрана. Это пара минут — и можно записываться дальше.`
  void askUser({ title: 'Сначала разбор', message, confirm: 'Разобрать', cancel: 'Позже' }).then(agreed => {
    if (agreed) navigate(`/debrief/${encodeURIComponent(past.activityId)}`)
  })
  return true
}

/** Says why a join from a list has failed. */
export function tellJoinFailure(error: unknown, navigate: Navigate): void {
  if (!offerDebrief(error, navigate)) notifyRefusal('Не удалось присоединиться', error, TRY_AGAIN)
}

/** Joins and tells the person what has come of it; null when nothing has. The list itself is the caller's to change. */
export async function joinFromList(
  { id }: Pick<Activity, 'id'>,
  navigate: Navigate,
): Promise<{ status: JoinStatus } | null> {
  hapticSelection()
  try {
    return { status: (await joinActivity(id)) ?? 'joined' }
  } catch (error) {
    tellJoinFailure(error, navigate)
    return null
  }
}
