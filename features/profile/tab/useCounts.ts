import { listMyPromises } from '@/lib/activities/debriefs'
import { useLoad } from '@/lib/async/useLoad'
import { listMyPlaces } from '@/lib/places/myPlaces'
import { listMyPlaceLists } from '@/lib/places/placeLists'
import { circleCount, loadCircle } from '@/lib/social/circle'
import { listMyCommunities } from '@/lib/social/communities'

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

export const useCounts = (): Counts => useLoad(loadCounts, [], { onFocus: true, onResume: true }).data ?? {}
