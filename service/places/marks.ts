/** What people did at a place and said of it. A place is named by its own id, a meeting's, or a list entry's. */
import type { PlaceHistory, PlaceInterest, PlacePoint, PlaceReview } from '@/lib/records'

import { idFor } from '../core/ids'
import { Latitude, Longitude, Text } from '../core/validation'
import { average } from '../people/profiles'
import { basicsOf } from '../people/rules'
import type { World } from '../world'
import type { PlaceNotes, StoredReview } from './records'

/**
 * Spread into the body schemas of routes that may begin notes, which need a name and a point to
 * start from.
 */
export const NamedPoint = { name: Text(200), lat: Latitude, lng: Longitude }

/** An entry's id stands for the id under which the place first came. */
export const placeKeyOf = (world: World, id: string): string =>
  [...world.placeNotes].find(([, notes]) => notes.id === id)?.[0] ?? id

/**
 * Only looks: unlike notesAt it leaves a place without marks as it was.
 */
export const findNotes = (world: World, id: string): PlaceNotes | undefined =>
  world.placeNotes.get(placeKeyOf(world, id))

/** The notes of a place, begun with its first mark. */
export function notesAt(world: World, id: string, { name, lat, lng }: PlacePoint): PlaceNotes {
  // The id is resolved first; otherwise a call with an entry's short id would begin a second set
  // of notes for the same place.
  const key = placeKeyOf(world, id)
  // Notes that exist win, so the name and point of a later call are ignored. A new id is derived
  // from the key, so the same key gives the same id. A key that is not in world.places, such as a
  // meeting's, leaves placeId null.
  const notes = world.placeNotes.get(key) ?? {
    id: idFor(`notes ${key}`).slice(0, 8),
    placeId: world.places.has(key) ? key : null,
    ...{ name, lat, lng },
    tags: new Map(),
    visitedBy: new Set(),
  }
  // Callers get the stored object and change its sets directly, without saving it again.
  world.placeNotes.set(key, notes)
  return notes
}

/**
 * The most popular tags come first; equal counts keep the order in which the tags were added.
 */
export const interestsAt = (world: World, id: string, viewerId: string): PlaceInterest[] =>
  [...(findNotes(world, id)?.tags ?? [])]
    .map(([tag, people]) => ({ tag, count: people.size, mine: people.has(viewerId) }))
    .sort((a, b) => b.count - a.count)

/** A visit is a check-in. It is measured once its meeting has ended. */
function visitsAt(world: World, placeKey: string): { userId: string; seconds: number | null }[] {
  // The key may be a meeting's own id, when the place is known only through it, or the id of a
  // listed place where meetings were held.
  const here = [...world.activities.values()].filter(({ id, placeId }) => [id, placeId].includes(placeKey))
  return here.flatMap(({ members, endsAt }) => {
    // A date that does not parse gives NaN, and comparing NaN with the clock is false, so the
    // visit counts but stays unmeasured.
    const end = Date.parse(endsAt ?? '')
    // Members without a check-in drop out. One checked in at 19:00 for a meeting that ended at
    // 21:00 stayed (21 - 19) hours, 7200 seconds. Somebody who came to two meetings gives two
    // visits.
    return [...members].flatMap(([userId, { checkedInAt }]) =>
      checkedInAt ? { userId, seconds: end <= world.clock.now() ? (end - Date.parse(checkedInAt)) / 1000 : null } : [],
    )
  })
}

/**
 * A check-in is enough, even while the meeting is still going on.
 */
export const hasVisited = (world: World, placeKey: string, viewerId: string): boolean =>
  visitsAt(world, placeKey).some(({ userId }) => userId === viewerId)

export const reviewsAt = (world: World, placeKey: string): StoredReview[] =>
  [...world.placeReviews.values()].filter(review => review.placeKey === placeKey)

function reviewFor(world: World, { id, authorId, text, votes }: StoredReview, viewerId: string): PlaceReview {
  const countOf = (value: number) => [...votes.values()].filter(vote => vote === value).length
  return {
    ...{ id, text, author: basicsOf(world, authorId), mine: authorId === viewerId },
    ...{ myVote: votes.get(viewerId) ?? 0, up: countOf(1), down: countOf(-1) },
  }
}

export function historyAt(world: World, placeKey: string, viewerId: string): PlaceHistory {
  const visits = visitsAt(world, placeKey)
  // `?? []` drops the nulls but keeps a stay of 0 seconds. With three visits by two people, one of
  // them not over yet, the stats say 3 visits, 2 people and 2 measured.
  const stays = visits.flatMap(({ seconds }) => seconds ?? [])
  return {
    stats: {
      visits: visits.length,
      people: new Set(visits.map(({ userId }) => userId)).size,
      avgDwellSeconds: average(stays),
      measuredVisits: stays.length,
    },
    reviews: reviewsAt(world, placeKey).map(review => reviewFor(world, review, viewerId)),
    canReview: hasVisited(world, placeKey, viewerId),
  }
}
