/** What a tag brings together: meetings, people, places and communities. */
import type { InterestCounts, InterestPlace, InterestSection, Page } from '@/lib/records'

import { activityFor, soonestFirst } from '../activities/rules'
import { byMembers, communityFor } from '../communities/rules'
import { pageOf, type PageQuery } from '../core/pages'
import type { Account } from '../people/records'
import { canFind, personFor } from '../people/rules'
import type { PlaceNotes } from '../places/records'
import type { World } from '../world'
import { findableActivities } from './search'

/**
 * "  Кофе " becomes "кофе". The functions below compare tags exactly and don't call this
 * themselves, so they need a tag already in this form.
 */
export const tagOf = (text: string): string => text.trim().toLowerCase()

/** Without the viewer, blocked people and closed profiles. */
const isOpenTo = (world: World, viewerId: string) => (account: Account) =>
  account.id !== viewerId &&
  account.profileComplete &&
  account.privacy.publicProfile &&
  canFind(world, viewerId, account.id)

/**
 * Ids of everything that carries the tag, as keys of the maps that `interestSections` pages
 * through. The viewer affects meetings and people; places and communities are the same for
 * everybody. People and places keep the order of their maps.
 */
function idsWith(world: World, tag: string, viewerId: string): Record<InterestSection, string[]> {
  // Copies the records into a new array, so the sorting below leaves the world's own collections
  // as they were.
  const withTag = <T extends { id: string; interestTags: string[] }>(records: Iterable<T>) =>
    [...records].filter(({ interestTags }) => interestTags.includes(tag))
  const idsOf = (records: { id: string }[]) => records.map(({ id }) => id)
  return {
    activities: idsOf(withTag(findableActivities(world, viewerId)).sort(soonestFirst)),
    people: idsOf(withTag(world.accounts.values()).filter(isOpenTo(world, viewerId))),
    places: [...world.placeNotes.keys()].filter(id => world.placeNotes.get(id)!.tags.has(tag)),
    communities: idsOf(withTag(world.communities.values()).sort(byMembers)),
  }
}

/**
 * Counts the same lists that the sections page through, before any cut into pages. A tag that
 * nobody uses gives four zeros.
 */
export function countsFor(world: World, tag: string, viewerId: string): InterestCounts {
  const { activities, people, places, communities } = idsWith(world, tag, viewerId)
  return {
    activities: activities.length,
    people: people.length,
    places: places.length,
    communities: communities.length,
  }
}

/**
 * `taggedBy` is about this tag, but `activities` counts all meetings at the place that the viewer
 * can find, whatever their tags.
 */
function placeFor(world: World, notes: PlaceNotes, tag: string, viewerId: string): InterestPlace {
  const { id, placeId, name, lat, lng, tags } = notes
  // Without the null check, a note that has no `placeId` would match every meeting whose `placeId`
  // is null too.
  const here = findableActivities(world, viewerId).filter(activity => placeId !== null && activity.placeId === placeId)
  return { id, placeId, name, lat, lng, city: 'Москва', taggedBy: tags.get(tag)?.size ?? 0, activities: here.length }
}

/** Each section, page by page. */
export function interestSections(world: World, tag: string, viewer: Account) {
  // Worked out once for all four sections. `pageOf` reads these lists for a first page only; with
  // a cursor it goes on through the order kept back then. Of 45 ids, the pages hold 20, 20 and 5.
  const ids = idsWith(world, tag, viewer.id)
  const section =
    <Stored, Shown>(records: Map<string, Stored>, listed: string[], show: (record: Stored) => Shown) =>
    (query: PageQuery = {}): Page<Shown> =>
      pageOf(world, query, records, () => listed, show)
  return {
    activities: section(world.activities, ids.activities, activity => activityFor(world, activity, viewer)),
    people: section(world.accounts, ids.people, ({ id }) => personFor(world, viewer.id, id)),
    places: section(world.placeNotes, ids.places, notes => placeFor(world, notes, tag, viewer.id)),
    communities: section(world.communities, ids.communities, community => communityFor(world, community, viewer.id)),
  }
}
