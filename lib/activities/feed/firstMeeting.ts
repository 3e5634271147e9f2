/** The first meetings offered to a newcomer: which ones, and in which words. */
import { CATEGORY_BY_TYPE } from '@/ui/theme'

import type { Activity } from '../../records'
import { dotted } from '../../text/dotted'
import { whenOf } from '../phases'
import { goingCount, goingWord, isFull } from '../seats'
import { canJoin, standingOf } from '../standing'
import { distanceLabel } from '../texts'

function isJoinable(activity: Activity, now: number): boolean {
  const { visibility = 'public', startsAt } = activity
  const hasBegun = Date.parse(startsAt) <= now
  return visibility === 'public' && !hasBegun && canJoin(standingOf(activity)) && !isFull(activity)
}

/** By a tag, the kind or the title of the meeting. */
function suits({ type, title, interestTags = [] }: Activity, interest: string): boolean {
  const wanted = interest.trim().toLowerCase()
  // A newer service may know more types.
  const texts = [CATEGORY_BY_TYPE[type]?.label ?? '', title]
  return (
    wanted !== '' &&
    (interestTags.some(tag => tag.toLowerCase() === wanted) || texts.some(text => text.toLowerCase().includes(wanted)))
  )
}

/** Up to `limit` meetings that can still be joined, those that suit an interest first. */
export function pickFirstMeetings(
  activities: readonly Activity[],
  interests: readonly string[],
  limit = 3,
  now = Date.now(),
): Activity[] {
  const isWanted = (activity: Activity) => interests.some(interest => suits(activity, interest))
  const joinable = activities.filter(activity => isJoinable(activity, now))
  return [...joinable.filter(isWanted), ...joinable.filter(activity => !isWanted(activity))].slice(0, limit)
}

/** идут 4 из 8 */
export function goingOf(activity: Activity): string | null {
  const going = goingCount(activity)
  const people = `${goingWord(going)}\u00a0${going}`
  if (activity.capacity) return `${people}\u00a0из\u00a0${activity.capacity}`
  return going > 0 ? people : null
}

/** Сегодня 19:00 · 1,2 км · идут 4 из 8 */
export const firstMeetingMeta = (activity: Activity, showDistance: boolean, now = Date.now()): string =>
  dotted(whenOf(activity, now), showDistance && distanceLabel(activity), goingOf(activity))

const CHOOSE_ONE = 'Выберите одну — остальное потом.'

/** Names up to two interests, those that an offered meeting suits. */
export function firstMeetingSubtitle(
  meetings: readonly Activity[],
  interests: readonly string[],
  isNearDevice: boolean,
  isPlaceKnown = true,
): string {
  if (meetings.length === 0) return 'Рядом пока тихо — соберите свою или загляните в неделю.'
  if (!isNearDevice && !isPlaceKnown) return `Не нашли ваш город на карте — вот встречи в центре Москвы. ${CHOOSE_ONE}`
  const where = isNearDevice ? 'Рядом с вами' : 'Встречи в выбранном районе'
  const named = interests.filter(interest => meetings.some(meeting => suits(meeting, interest))).slice(0, 2)
  return `${[where, named.join(' и ').toLowerCase()].filter(Boolean).join(': ')}. ${CHOOSE_ONE}`
}
