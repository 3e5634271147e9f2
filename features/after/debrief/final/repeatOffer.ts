/** Gathering the same people again, right after the debrief. */
import type { Href } from 'expo-router'

import { repeatHref } from '@/lib/activities/after/recaps'
import { nextDates } from '@/lib/activities/create/times'
import type { DebriefView, Series } from '@/lib/records'

import { wouldGoAgain } from '../answers'

export interface RepeatOffer {
  /** The next weekly date, for those who may repeat this very meeting. */
  date?: Date
  /** The creation wizard, filled in. */
  href: Href
}

/**
 * For somebody who would go again and was not alone. The next meeting of a series is made already: dates count from it.
 * While nobody knows of a series, the wizard finds the date.
 */
export function repeatOffer(
  view: DebriefView,
  repeatScore: number | null,
  series: Series | null | undefined,
  now = Date.now(),
): RepeatOffer | null {
  const { activity, people, canRepeat, activityType } = view
  if (!wouldGoAgain(repeatScore) || people.length === 0) return null
  if (!canRepeat) {
    const inviteIds = people.map(({ id }) => encodeURIComponent(id)).join(',')
    const type = encodeURIComponent(activityType ?? 'coffee')
    return { href: `/create?type=${type}&inviteIds=${inviteIds}` }
  }
  const [date] = series === undefined ? [] : nextDates(series?.next?.startsAt ?? activity.startsAt, now)
  return { date, href: repeatHref(activity.id, date) }
}
