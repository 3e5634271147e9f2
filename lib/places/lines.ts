/** What a place page says: the meetings there, the one to join, and the place itself in a line. */
import { byStart, isMine } from '../activities/feed/weekPlan'
import { meetingPhase } from '../activities/phases'
import { type Standing, standingOf } from '../activities/standing'
import { WEEK_MS } from '../durations'
import type { Activity, Place } from '../records'
import { dotted } from '../text/dotted'
import { counted, formatDistance, formatRating, formatWhen, type TimeInput, toMs, upperFirst } from '../text/format'

/** How an activity's card shows the viewer's relation to it. */
export type CardState = Exclude<Standing, 'waitlisted' | 'invited'>

export type HereAction = { kind: 'join'; activity: Activity; label: string } | { kind: 'create' }

export function meetingCardState(activity: Activity, now: TimeInput): CardState {
  const standing = standingOf(activity, { now })
  if (standing === 'waitlisted') return 'pending'
  if (standing === 'invited') return activity.requiresApproval ? 'approval' : 'open'
  return standing
}

/** The activities to show at a place, earliest first: running ones, and those that the viewer may see of the next week. */
export function filterPlaceActivities(
  activities: Activity[],
  placeId: string,
  now: TimeInput = Date.now(),
): Activity[] {
  const nowMs = toMs(now)
  return activities
    .filter(activity => {
      const { status = 'upcoming', visibility = 'public' } = activity
      const startMs = toMs(activity.startsAt)
      return (
        activity.placeId === placeId &&
        (visibility === 'public' || isMine(activity)) &&
        startMs <= nowMs + WEEK_MS &&
        (status === 'ongoing' || (status === 'upcoming' && startMs >= nowMs))
      )
    })
    .sort(byStart)
}

/** сегодня 19:00, пт 14 мар · 19:00 */
export const meetingWhen = (start: TimeInput, now: TimeInput = Date.now()): string =>
  formatWhen(start, now).toLowerCase()

export function hereWhen({ status, startsAt, endsAt }: Activity, now: TimeInput = Date.now()): string {
  const isRunning = status === 'ongoing' || meetingPhase(startsAt, endsAt, now) === 'now'
  return isRunning ? 'идёт сейчас' : meetingWhen(startsAt, now)
}

/** Joins the first activity that takes people; creates one where there is none. */
export function pickHereAction(activities: Activity[], now: TimeInput = Date.now()): HereAction {
  const activity = activities.find(candidate => ['open', 'approval'].includes(meetingCardState(candidate, now)))
  if (!activity) return { kind: 'create' }
  const verb = meetingCardState(activity, now) === 'approval' ? 'Попроситься' : 'Пойду'
  return { kind: 'join', activity, label: `${verb} · ${hereWhen(activity, now)}` }
}

/** Postal codes and the country say nothing to somebody who stands nearby. */
const SUPERFLUOUS_ADDRESS_PART = /^(\d{5,6}|россия|russia)?$/i

const shortenAddress = (address: string): string =>
  address
    .split(',')
    .map(part => part.trim())
    .filter(part => !SUPERFLUOUS_ADDRESS_PART.test(part))
    .join(', ')

/** Кафе · 420 м · Москва, Тверская улица, 7 */
export const placeInfoLine = ({ category, shortAddress, address }: Place, meters: number | null): string =>
  dotted(upperFirst(category ?? ''), formatDistance(meters), shortAddress || shortenAddress(address ?? ''))

/** A row of search results; several places of one name make one row with their number. */
export function placeRowLine({ distanceMeters, shortAddress, address, rating }: Place, branches?: number): string {
  const distance = formatDistance(distanceMeters)
  if (branches) return dotted(distance, `${counted(branches, 'точка', 'точки', 'точек')} рядом`)
  return dotted(distance, shortAddress || address, rating ? `★ ${formatRating(rating)}` : null)
}
