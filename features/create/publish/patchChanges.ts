import { getActivity } from '@/lib/activities/api'
import { changeActivity } from '@/lib/activities/organising'
import { withPlace } from '@/lib/activities/settle'
import { trackChanges } from '@/lib/client/trackChanges'
import { holds, unlessSilent, whatBecameOf } from '@/lib/client/whatBecameOf'
import type { Activity, ActivityWrite } from '@/lib/records'

/** A name means nothing without its point, and an end nothing without its start. */
const TOGETHER: (keyof ActivityWrite)[][] = [
  ['place', 'placeId', 'userPlaceId', 'lat', 'lng', 'placeTbd'],
  ['startsAt', 'endsAt'],
]

/** Gives the function that saves what one form has changed of its activity. */
export function patchChanges(
  id: string,
  loaded: ActivityWrite,
): (body: ActivityWrite) => Promise<Activity | undefined> {
  const changesIn = trackChanges(loaded, TOGETHER)
  return async body => {
    const changes = changesIn(body)
    // The form may have changed the trip's plan or the helpers: without a service it must stay open for them.
    if (Object.keys(changes).length === 0) return unlessSilent(getActivity(id))
    const saving = changeActivity<{ activity?: Activity } | undefined>(id, changes)
    // Sent twice, it could undo what another organiser has changed in between.
    const answer = await whatBecameOf(saving, async () => {
      const activity = await getActivity(id)
      return holds(activity, changes) ? { activity } : undefined
    })
    return answer?.activity && withPlace(answer.activity)
  }
}
