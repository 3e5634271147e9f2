/** Looking back on past meetings: which of them wait for it or hold up the next one, and what a person has said. */
import { DAY_MS } from '@/lib/durations'
import type { DebriefView, OpenDebriefs } from '@/lib/records'

import type { StoredActivity } from '../activities/records'
import { attendedBy, canHelp, endOf, insiders, isInside, wasThere } from '../activities/rules'
import { invalid } from '../core/refusals'
import { basicsOf } from '../people/rules'
import type { World } from '../world'
import { promisesOf } from './promises'
import type { StoredDebrief } from './records'

// ───────────── The open ones ─────────────

/** Older ones neither suggest nor block. */
const FRESH = 7 * DAY_MS
const PATIENCE = DAY_MS

/** The latest meeting first. */
const openDebriefs = (world: World, userId: string): StoredActivity[] =>
  attendedBy(world, userId)
    .filter(activity => !activity.debriefs.get(userId)?.closed)
    .sort((a, b) => endOf(b) - endOf(a))

const isRecent = (world: World, activity: StoredActivity): boolean =>
  endOf(activity) > world.clock.now() - FRESH && insiders(activity).length > 1

/** The oldest one that has waited for more than a day. */
export const blockingDebrief = (world: World, userId: string): StoredActivity | undefined =>
  openDebriefs(world, userId)
    .filter(activity => isRecent(world, activity) && endOf(activity) < world.clock.now() - PATIENCE)
    .at(-1)

export function debriefsFor(world: World, userId: string): OpenDebriefs {
  const open = openDebriefs(world, userId)
  const refOf = (activity?: StoredActivity) => (activity ? { id: activity.id, title: activity.title } : null)
  return {
    items: open.map(({ id, title }) => ({ id, title })),
    blocking: refOf(blockingDebrief(world, userId)),
    suggested: refOf(open.find(activity => isRecent(world, activity))),
  }
}

// ───────────── One debrief ─────────────

const BLANK: StoredDebrief = {
  rating: null,
  repeatScore: null,
  insights: null,
  highlight: null,
  highlightPublic: false,
  closed: false,
}

/** From so many meetings on, a person can tell whether they would miss the app. */
const MEETINGS_TO_JUDGE = 3

export function debriefFor(world: World, activity: StoredActivity, viewerId: string): DebriefView {
  const { id, title, startsAt, type } = activity
  const { closed, ...debrief } = activity.debriefs.get(viewerId) ?? BLANK
  return {
    activity: { id, title, startsAt },
    debrief,
    myReviews: activity.reviews
      .filter(({ authorId }) => authorId === viewerId)
      .map(({ targetId, rating }) => ({ targetUserId: targetId, rating })),
    promises: promisesOf(world, viewerId).filter(promise => promise.activity.id === id),
    people: insiders(activity)
      .filter(personId => personId !== viewerId && wasThere(activity, personId))
      .map(personId => basicsOf(world, personId)),
    askMustHave: !world.mustHaveAnswers.has(viewerId) && attendedBy(world, viewerId).length >= MEETINGS_TO_JUDGE,
    canRepeat: canHelp(activity, viewerId) && type !== 'trip',
    activityType: type,
  }
}

export function changeDebrief({ debriefs }: StoredActivity, userId: string, change: Partial<StoredDebrief>): void {
  const debrief = { ...BLANK, ...debriefs.get(userId), ...change }
  // The latest word goes last: the summary quotes the newest phrase.
  debriefs.delete(userId)
  debriefs.set(userId, debrief)
}

/** A second review of the same person replaces the first. */
export function review(activity: StoredActivity, written: StoredActivity['reviews'][number]): void {
  const { authorId, targetId } = written
  if (targetId === authorId || !isInside(activity, targetId)) throw invalid('Оценить можно тех, кто был с вами')
  const others = activity.reviews.filter(other => other.authorId !== authorId || other.targetId !== targetId)
  activity.reviews = [...others, written]
}
