/** The meeting that a call looks back on, or the refusal that its caller gets. */
import { seen } from '../activities/access'
import type { StoredActivity } from '../activities/records'
import { statusOf, wasThere } from '../activities/rules'
import { forbidden, Refusal } from '../core/refusals'
import type { Account } from '../people/records'
import type { World } from '../world'

/** The meeting, if the viewer was there. */
export function attended(world: World, id: string, viewer: Account): StoredActivity {
  const activity = seen(world, id, viewer)
  if (!wasThere(activity, viewer.id)) throw forbidden('Это только для тех, кто был на встрече')
  return activity
}

/** The meeting, if the viewer was there and it is over. */
export function lookedBackOn(world: World, id: string, viewer: Account): StoredActivity {
  const activity = attended(world, id, viewer)
  if (statusOf(world, activity) !== 'completed') throw new Refusal(409, 'NOT_FINISHED', 'Встреча ещё не закончилась')
  return activity
}
