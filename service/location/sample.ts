/** The two who show their position on the walk that is under way. */
import { MINUTE_MS } from '@/lib/durations'
import { pointAway } from '@/lib/geo/geometry'
import type { Coordinates } from '@/lib/records'

import { meetingId } from '../activities/sample/meetings'
import { isoOf } from '../core/clock'
import { personId } from '../people/sample'
import type { World } from '../world'
import { openSharing, takePoints } from './rules'

const STEP_M = 90
const STEP_TIME = 1.5 * MINUTE_MS

/** Each step from the meeting place, in degrees from the north. */
const WALKERS = [
  { who: 'anya', steps: [20, 35, 30, 55, 40, 15], accuracyM: 8, minutesAgo: 0 },
  { who: 'olya', steps: [250, 230, 200, 215], accuracyM: 65, minutesAgo: 3 },
] as const

export function addWalkers(world: World): void {
  const walk = world.activities.get(meetingId('sad'))!
  const now = world.clock.now()
  for (const { who, steps, accuracyM, minutesAgo } of WALKERS) {
    const way = steps.reduce<Coordinates[]>((way, heading) => [...way, pointAway(way.at(-1)!, STEP_M, heading)], [walk])
    const leftAt = now - minutesAgo * MINUTE_MS - steps.length * STEP_TIME
    const points = way.map(({ lat, lng }, step) => ({
      lat,
      lng,
      accuracyM,
      recordedAt: isoOf(leftAt + step * STEP_TIME),
    }))
    world.clock.at(Date.parse(walk.startsAt), () => openSharing(world, walk, personId(who)))
    takePoints(world, walk.sharing.get(personId(who))!, points)
  }
}
