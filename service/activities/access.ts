/** The meeting that a call names, or the refusal that its caller gets. */
import { forbidden, notFound } from '../core/refusals'
import type { Account } from '../people/records'
import type { World } from '../world'
import type { StoredActivity } from './records'
import { canSee, isHidden, takesPart } from './rules'

type Right = (activity: StoredActivity, userId: string) => boolean

/** The meeting, if there is one for the viewer. */
export function existing(world: World, id: string, viewer: Account): StoredActivity {
  const activity = world.activities.get(id)
  if (!activity || isHidden(world, activity, viewer.id)) throw notFound('Такой встречи нет. Возможно, её удалили')
  return activity
}

/** The meeting, if the viewer may know of it. */
export function seen(world: World, id: string, viewer: Account): StoredActivity {
  const activity = existing(world, id, viewer)
  if (!canSee(activity, viewer.id)) throw forbidden('Эта встреча только для приглашённых')
  return activity
}

/** The meeting, if the viewer has a right in it. */
export function allowed(world: World, id: string, viewer: Account, isAllowed: Right): StoredActivity {
  const activity = seen(world, id, viewer)
  if (isAllowed(activity, viewer.id)) return activity
  throw forbidden(isAllowed === takesPart ? 'Это только для участников встречи' : 'Это могут только организаторы')
}
