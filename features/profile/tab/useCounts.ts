import { listMyPromises } from '@/lib/activities/after/debriefs'
import { useLoad } from '@/lib/async/useLoad'
import { listMyCommunities } from '@/lib/communities/api'
import { circleCount, loadCircle } from '@/lib/people/circle'
import { listMyPlaceLists } from '@/lib/places/lists'
import { listMyPlaces } from '@/lib/places/mine'

/** How much the user has of everything; a count is missing while it isn't known. */
type Counts = Partial<Record<'circle' | 'promises' | 'places' | 'communities' | 'lists', number>>

const lengthOf = ({ length }: unknown[]): number => length

async function loadCounts(): Promise<Counts> {
  const [circle, promises, places, communities, lists] = await Promise.all(
    [
      loadCircle().then(circleCount),
      listMyPromises('pending').then(lengthOf),
      listMyPlaces().then(lengthOf),
      listMyCommunities().then(lengthOf),
      listMyPlaceLists().then(({ mine }) => mine.length),
    ].map(count => count.catch(() => undefined)),
  )
  return { circle, promises, places, communities, lists }
}

export const useCounts = (): Counts => useLoad(loadCounts, [], { onFocus: true }).data ?? {}
