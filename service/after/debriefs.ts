/** Which past meetings a person has not looked back on yet, and which of them holds up the next one. */
import type { OpenDebriefs } from '@/lib/records'

import type { StoredActivity } from '../activities/records'
import { attendedBy, endOf, insiders } from '../activities/rules'
import { DAY } from '../core/clock'
import type { World } from '../world'

/** Older ones neither suggest nor block. */
const FRESH = 7 * DAY
const PATIENCE = DAY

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
