/** What a finished meeting came to: numbers for its host, a summary to share. */
import type { OrganizerProgress, Recap, ShareSummary } from '@/lib/records'
import { plural } from '@/lib/text/format'

import type { StoredActivity } from '../activities/records'
import { seriesOf } from '../activities/repeating'
import {
  cameOf,
  finishedActivities,
  freeSeats,
  hasCome,
  hostedCount,
  insiders,
  isAttendanceTaken,
  isInside,
  ORGANIZER_LEVELS,
  organizerLevel,
  wasThere,
} from '../activities/rules'
import { average } from '../people/profiles'
import type { World } from '../world'

/**
 * Counts guests who gave the score in question, not the host.
 */
const GUESTS_TO_HIDE_AMONG = 3

/**
 * The two averages are decided apart, so one can show while the other is still null.
 */
export function recapOf(activity: StoredActivity): Recap {
  const { debriefs, hostId } = activity
  // Leaves out the host, who is an insider without having signed up.
  const signedUp = insiders(activity).length - 1
  const came = cameOf(activity)
  const present = insiders(activity).filter(id => wasThere(activity, id))
  const completed = present.filter(id => debriefs.get(id)?.closed).length
  const scores = (field: 'rating' | 'repeatScore') => {
    const given = [...debriefs].filter(([, debrief]) => debrief[field] !== null)
    // Scores have no name: from fewer guests the host would guess who gave which.
    if (given.filter(([id]) => id !== hostId).length < GUESTS_TO_HIDE_AMONG) return null
    // The host's own score is part of the mean. Scores of 5, 4 and 4 give 4.333…, which goes out
    // as 4.33.
    const mean = average(given.map(([, debrief]) => debrief[field]!))
    // The app writes the number as it comes.
    return mean && Math.round(mean * 100) / 100
  }
  return {
    signedUp,
    attended: came?.came ?? null,
    debriefs: { completed, of: present.length },
    avgRating: scores('rating'),
    avgRepeatScore: scores('repeatScore'),
    tip: came && came.came < came.total ? 'Напомните о встрече за день: так приходит больше людей' : undefined,
  }
}

export function shareSummaryOf(world: World, activity: StoredActivity): ShareSummary {
  const people = insiders(activity)
  // Nobody counts as having come until somebody is marked or checked in.
  const peopleCount = isAttendanceTaken(activity) ? people.filter(id => hasCome(activity, id)).length : 0
  const headCount =
    peopleCount > 0
      ? `нас было ${peopleCount}`
      : `${plural(people.length, 'записался', 'записалось', 'записалось')} ${people.length}`
  // `changeDebrief` puts a changed debrief at the end of the map, so the last public phrase is the
  // newest.
  const debriefs = [...activity.debriefs.values()]
  // Skipped questions are left out, and just a 5 is a yes: 5, 2 and null make two answers and one
  // yes.
  const answers = debriefs.map(({ repeatScore }) => repeatScore).filter(score => score !== null)
  const next = seriesOf(world, activity)?.next
  const nextMeeting = next && world.activities.get(next.id)
  // Infinity stands for no limit and also for no next meeting. It is turned into undefined below,
  // because JSON has no infinity and would write null.
  const free = nextMeeting ? freeSeats(world, nextMeeting) : Infinity
  return {
    text: `${activity.title}: ${headCount}`,
    highlight: debriefs.findLast(({ highlight, highlightPublic }) => highlight && highlightPublic)?.highlight,
    next: next && { ...next, freeSpots: Number.isFinite(free) ? free : undefined },
    peopleCount,
    repeat: { answered: answers.length, yes: answers.filter(score => score === 5).length },
  }
}

/** Nothing for people who were at no meeting yet. */
export function organizerProgress(world: World, userId: string): OrganizerProgress | undefined {
  // Being signed up is not enough: a finished meeting counts once the person has come to it.
  const attended = finishedActivities(world).filter(activity => isInside(activity, userId) && hasCome(activity, userId))
  if (attended.length === 0) return undefined
  const level = organizerLevel(world, userId)
  // The entry at the current level is the threshold of the next one: at level 1, entry 1 is what
  // level 2 takes. Past the last entry it is undefined, and there is no next level.
  const threshold = ORGANIZER_LEVELS[level]
  // The counts overlap: a guest who held a role, admin included, is in both `attendedAsGuest` and
  // `helpedAsOrganizer`.
  return {
    hostedCompleted: hostedCount(world, userId),
    attendedAsGuest: attended.filter(({ hostId }) => hostId !== userId).length,
    helpedAsOrganizer: attended.filter(({ members }) => members.get(userId)?.role).length,
    level,
    nextLevel: threshold === undefined ? null : { level: level + 1, threshold },
  }
}
