/** What the map asks of the service. */
import { withoutKnown } from '../async/usePages'
import { type ListAnswer, listFrom } from '../client/answers'
import { api, path, withQuery } from '../client/api'
import { isOnGlobe, type MapRegion, plainDegrees } from '../geo/geometry'
import type { Activity, Coordinates, MapMarker, Page } from '../records'

const NEARBY_RADIUS_M = 50_000

type NearbyAnswer = ListAnswer<Activity, 'items'> & Partial<Pick<Page<Activity>, 'nextCursor'>>

async function loadNearby({ lat, lng }: Coordinates, signal: AbortSignal, cursor?: string): Promise<Page<Activity>> {
  const query = { lat, lng, radius: NEARBY_RADIUS_M, cursor }
  const answer = await api.get<NearbyAnswer>(withQuery(path`/activities`, query), { signal })
  return {
    items: listFrom<Activity, 'items'>(answer, 'items').filter(isOnGlobe),
    nextCursor: answer?.nextCursor ?? null,
  }
}

/**
 * All meetings around a point, the nearest first: the one that starts soonest, or that is looked for by its name, may
 * be the farthest. `showPart` gets the first page while the others are on their way.
 */
export async function listNearby(
  center: Coordinates,
  signal: AbortSignal,
  showPart: (first: Page<Activity>) => void,
): Promise<Page<Activity>> {
  let { items, nextCursor } = await loadNearby(center, signal)
  showPart({ items, nextCursor })
  while (nextCursor) {
    const next = await loadNearby(center, signal, nextCursor)
    items = [...items, ...withoutKnown(next.items, items)]
    nextCursor = next.nextCursor
  }
  return { items, nextCursor }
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
