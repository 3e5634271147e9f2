/** What becomes of the meetings at an own place when it changes. */
import type { MyPlaceWrite } from '@/lib/records'

import { openActivities } from '../activities/rules'
import type { World } from '../world'
import type { StoredMyPlace } from './records'

/** What is over stays where it was. */
export function changeMyPlace(world: World, place: StoredMyPlace, write: MyPlaceWrite): void {
  const { name, lat, lng } = write
  for (const activity of openActivities(world).filter(({ userPlaceId }) => userPlaceId === place.id)) {
    Object.assign(activity, { lat, lng })
    if (activity.place === place.name) activity.place = name
  }
  Object.assign(place, write)
}

/** Nobody has it any more, but the guests of its open meetings still have to find the door. */
export function deleteMyPlace(place: StoredMyPlace): void {
  place.ownerId = null
  place.helpers.clear()
}
