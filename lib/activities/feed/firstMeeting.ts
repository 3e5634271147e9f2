/** The first meetings offered to a newcomer: which ones, and in which words. */
import { CATEGORY_BY_TYPE } from '@/ui/theme'

import type { Activity } from '../../records'
import { dotted } from '../../text/dotted'
import { formatDistance } from '../../text/format'
import { whenOf } from '../phases'
import { goingCount, goingWord, isFull } from '../seats'
import { isMine } from './weekPlan'

function isJoinable(activity: Activity, now: number): boolean {
  const { status, visibility = 'public' } = activity
  const isOver = status === 'completed' || status === 'cancelled' || Date.parse(activity.startsAt) <= now
  return visibility === 'public' && !isOver && !isMine(activity) && !isFull(activity)
}

/** Up to `limit` meetings that can still be joined, those that suit an interest first. */
export function pickFirstMeetings(
  activities: readonly Activity[],
  interests: readonly string[],
  limit = 3,
  now = Date.now(),
): Activity[] {
  const wanted = interests.map(interest => interest.trim().toLowerCase()).filter(Boolean)
  const suits = ({ type, title, interestTags = [] }: Activity) => {
    const tags = interestTags.map(tag => tag.toLowerCase())
    // A newer service may know more types.
    const texts = [CATEGORY_BY_TYPE[type]?.label.toLowerCase() ?? '', title.toLowerCase()]
    return wanted.some(interest => tags.includes(interest) || texts.some(text => text.includes(interest)))
  }

  const joinable = activities.filter(activity => isJoinable(activity, now))
  return [...joinable.filter(suits), ...joinable.filter(activity => !suits(activity))].slice(0, limit)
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
  dotted(whenOf(activity, now), showDistance && formatDistance(activity.distanceMeters), goingOf(activity))

const CHOOSE_ONE = 'Выберите одну — остальное потом.'

/** `interests` is what `interestsPhrase` gives for the user's interests. */
export function firstMeetingSubtitle(
  interests: string,
  isNearDevice: boolean,
  hasMeetings: boolean,
  isPlaceKnown = true,
): string {
  if (!hasMeetings) return 'Рядом пока тихо — соберите свою или загляните в неделю.'
  if (isNearDevice) return `Рядом с вами${interests && `, ${interests}`}. ${CHOOSE_ONE}`
  if (!isPlaceKnown) return `Не нашли ваш город на карте — вот встречи в центре Москвы. ${CHOOSE_ONE}`
  return `Встречи${interests && ` ${interests}`} в выбранном районе. ${CHOOSE_ONE}`
}
