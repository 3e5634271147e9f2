/** What the cards and rows of a list say about a meeting, and which button to join it they show. */
import { goingOf } from '@/lib/activities/feed/firstMeeting'
import { joinLabel } from '@/lib/activities/joining'
import { whenOf } from '@/lib/activities/phases'
import { isJoined } from '@/lib/activities/rules'
import { seatsLeft, seatsPhrase } from '@/lib/activities/seats'
import { standingOf } from '@/lib/activities/standing'
import { distanceLabel } from '@/lib/activities/texts'
import type { Activity, Coordinates } from '@/lib/records'
import { dotted } from '@/lib/text/dotted'
import type { TimeInput } from '@/lib/text/format'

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
export const metaLine = (activity: Activity, hideDistance: boolean, now: TimeInput, me?: Coordinates | null): string =>
  dotted(whenOf(activity, now), activity.place, !hideDistance && distanceLabel(activity, me))

interface CardButton {
  label: string
  spoken?: string
  /** What a press is for. Without it there is nothing to press. */
  press?: 'join' | 'queue' | 'leave' | 'open'
}

/** `hasQueue`: the card can take its viewer into the queue of a full meeting. */
export function cardButton(activity: Activity, now: TimeInput, hasQueue: boolean): CardButton {
  switch (standingOf(activity, { now })) {
    case 'cancelled':
      return { label: 'Отменена' }
    case 'over':
      return { label: isJoined(activity) ? 'Вы были' : 'Прошла' }
    case 'hosting':
      // The owner can't leave.
      return { label: 'Иду ✓', press: 'open' }
    case 'going':
      return { label: 'Иду ✓', press: 'leave' }
    case 'pending':
      return { label: 'Заявка отправлена', press: 'open' }
    case 'rejected':
      return { label: 'Заявка отклонена' }
    case 'waitlisted':
      return { label: 'В очереди', spoken: 'Вы в листе ожидания', press: 'open' }
    case 'full':
      // From the start on nobody is called from a queue.
      return hasQueue && activity.status !== 'ongoing'
        ? { label: joinLabel({ full: true, compact: true }), press: 'queue' }
        : { label: 'Мест нет' }
    default:
      return { label: joinLabel(), press: 'join' }
  }
}

/** What a row says of a request or a place in the queue: without its join button it would look like a seat. */
export function askedLabel(activity: Activity, now: TimeInput): string | null {
  const standing = standingOf(activity, { now })
  return standing === 'pending' || standing === 'waitlisted' ? cardButton(activity, now, true).label : null
}

/** What the join button of a row says; null where there is nothing to join. */
export function rowJoinLabel(activity: Activity, now: TimeInput): string | null {
  const { label, press } = cardButton(activity, now, true)
  return press === 'join' || press === 'queue' ? label : null
}
