/** What the cards and rows of a list say about a meeting, and which button to join it they show. */
import { seatsPhrase } from '@/lib/activities/create/defaults'
import { goingOf } from '@/lib/activities/feed/firstMeeting'
import { joinLabel } from '@/lib/activities/joining'
import { isJoined } from '@/lib/activities/rules'
import { isFull, seatsLeft } from '@/lib/activities/seats'
import type { Activity } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import { formatDistance, formatRange, formatWhen, type TimeInput } from '@/lib/text/format'

interface SeatsLabel {
  text: string
  /** Hardly any place is left. */
  urgent: boolean
}

export function seatsLabel(activity: Activity): SeatsLabel | null {
  const left = seatsLeft(activity)
  if (left === Infinity) return null
  if (left === 0) return { text: 'Мест нет', urgent: true }
  if (left <= 2) return { text: `Осталось ${seatsPhrase(left)}`, urgent: true }
  return { text: goingOf(activity) ?? '', urgent: false }
}

/** Завтра 19:00 · Кафе «Чёрный» · 1,2 км */
export function metaLine(
  { type, startsAt, endsAt, place, distanceMeters }: Activity,
  hideDistance: boolean,
  now?: TimeInput,
): string {
  const when = type === 'trip' && endsAt ? formatRange(startsAt, endsAt) : formatWhen(startsAt, now)
  return dotted(when, place, !hideDistance && formatDistance(distanceMeters))
}

export const isOver = ({ status }: Activity): boolean => status === 'completed' || status === 'cancelled'

interface JoinButton {
  label: string
  spoken?: string
  /** What a press is for. Without it there is nothing to press. */
  press?: 'join' | 'queue' | 'leave' | 'open'
}

export function joinButton(activity: Activity, canJoin: boolean): JoinButton {
  const joined = isJoined(activity)
  if (activity.status === 'cancelled') return { label: 'Отменена' }
  if (activity.status === 'completed') return { label: joined ? 'Вы были' : 'Прошла' }
  // The owner can't leave.
  if (joined) return { label: 'Иду ✓', press: activity.myRole === 'owner' ? 'open' : 'leave' }
  if (activity.myMembershipStatus === 'pending') return { label: 'Заявка отправлена', press: 'open' }
  if (activity.myMembershipStatus === 'waitlisted') {
    return { label: 'В очереди', spoken: 'Вы в листе ожидания', press: 'open' }
  }
  if (!isFull(activity)) return { label: joinLabel({}), press: 'join' }
  return canJoin ? { label: joinLabel({ full: true, compact: true }), press: 'queue' } : { label: 'Мест нет' }
}
