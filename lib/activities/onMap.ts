/** What the map asks of the service. */
import { type ListAnswer, listFrom } from '../client/answers'
import { api, path, withQuery } from '../client/api'
import { isOnGlobe, type MapRegion, plainDegrees } from '../geo/geometry'
import type { Activity, Coordinates, MapMarker } from '../records'

const NEARBY_RADIUS_M = 50_000

type Activities = ListAnswer<Activity, 'items'>

const normalize = (answer: Activities): Activity[] => listFrom(answer, 'items')

export async function listNearby({ lat, lng }: Coordinates): Promise<Activity[]> {
  const answer = await api.get<Activities>(withQuery(path`/activities`, { lat, lng, radius: NEARBY_RADIUS_M }))
  return normalize(answer).filter(isOnGlobe)
}

/** A map that is zoomed far out shows more than the globe, and the service refuses what lies beyond it. */
const edge = (degrees: number, limit: number): string => plainDegrees(Math.min(limit, Math.max(-limit, degrees)))

export async function listMarkers(region: MapRegion): Promise<MapMarker[]> {
  const { latitude, longitude, latitudeDelta, longitudeDelta } = region
  const box = {
    minLat: edge(latitude - latitudeDelta / 2, 90),
    maxLat: edge(latitude + latitudeDelta / 2, 90),
    minLng: edge(longitude - longitudeDelta / 2, 180),
    maxLng: edge(longitude + longitudeDelta / 2, 180),
  }
  const answer = await api.get<ListAnswer<MapMarker, 'markers'>>(withQuery(path`/activities/map`, box))
  return listFrom(answer, 'markers').filter(isOnGlobe)
}
