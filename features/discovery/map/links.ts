/** Where the map leads. */
import { router } from 'expo-router'
import { Keyboard } from 'react-native'

import { plainDegrees } from '@/lib/geo/geometry'
import type { Activity, Coordinates, Place } from '@/lib/records'
import { poiHref } from '@/lib/text/links'

export const openLiveMap = ({ id, title }: Pick<Activity, 'id' | 'title'>): void =>
  router.push({ pathname: '/activity/[id]/live-map', params: { id, title } })

export const openPlace = ({ id, name, lat, lng }: Place): void => router.push(poiHref({ id, place: name, lat, lng }))

export const createMeeting = (): void => router.push('/create')

/** Starts a meeting by choosing its point, near the given one if there is any. */
export function createAtPoint(point?: Coordinates): void {
  Keyboard.dismiss()
  const start = point && { lat: plainDegrees(point.lat), lng: plainDegrees(point.lng) }
  router.push({ pathname: '/pick-point', params: { next: 'create', ...start } })
}
