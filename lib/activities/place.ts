import type { Activity } from '../records'
import { PLACE_TBD_TEXT } from './create/defaults'

/** The service may leave the place without words, and keep `placeTbd` after the host has picked one. */
export function withPlace(activity: Activity): Activity {
  const placeTbd = activity.placeTbd && !activity.placeId && !activity.userPlaceId
  return { ...activity, placeTbd, place: activity.place?.trim() || (placeTbd ? PLACE_TBD_TEXT : '') }
}
