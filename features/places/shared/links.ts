/** The ways to the screens of places, and from them to the map. */
import { router } from 'expo-router'

import { type MapFocus, requestMapFocus } from '@/features/discovery/mapFocus'
import type { PlaceListItem } from '@/lib/records'
import { poiHref } from '@/lib/text/links'

/** A place as a list or an interest's page names it. */
export const openPlaceEntry = (entry: PlaceListItem['place']): void =>
  router.push(poiHref({ ...entry, place: entry.name }))

export const openInterest = (tag: string): void => router.push({ pathname: '/interests/[tag]', params: { tag } })

export function showOnMap(focus: MapFocus): void {
  requestMapFocus(focus)
  if (router.canDismiss()) router.dismissTo('/map')
  else router.navigate('/map')
}
