import { groupPromises, listMyPromises } from '@/lib/activities/after/debriefs'
import { useLoad } from '@/lib/async/useLoad'
import type { Topic } from '@/lib/client/changes'
import { listMyCommunities } from '@/lib/communities/api'
import { MINUTE_MS } from '@/lib/durations'
import { loadCircle } from '@/lib/people/circle'
import { listMyPlaceLists } from '@/lib/places/lists'
import { listMyPlaces } from '@/lib/places/mine'

/** The service gives whole lists, of which the profile shows the length. */
const GOOD_FOR_MS = 5 * MINUTE_MS

/** Undefined while it isn't known. */
const useCount = (list: () => Promise<unknown[]>, ...hears: Topic[]): number | undefined =>
  useLoad(list, [], { hears, goodForMs: GOOD_FOR_MS }).data?.length

/** How much the user has of everything. */
export const useCounts = () => ({
  circle: useCount(async () => (await loadCircle()).linked, 'circle', 'blocks'),
  promises: useCount(async () => groupPromises(await listMyPromises('pending', { strict: true })), 'promises'),
  places: useCount(listMyPlaces, 'places'),
  communities: useCount(listMyCommunities, 'communities'),
  lists: useCount(async () => (await listMyPlaceLists()).mine, 'place-lists'),
})
