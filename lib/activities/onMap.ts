/** What the map asks of the service. */
import { withoutKnown } from '../async/usePages'
import { type ListAnswer, listFrom } from '../client/answers'
import { api, path, withQuery } from '../client/api'
import { isOnGlobe, type MapRegion, plainDegrees } from '../geo/geometry'
import type { Activity, Coordinates, MapMarker, Page } from '../records'
import { listActivities } from './lists'

const NEARBY_RADIUS_M = 50_000
const PAGES_MAX = 5

export interface Nearby {
  items: Activity[]
  /** Whether these are all there are; undefined while more are on their way. */
  isWhole?: boolean
}

type Query = Partial<Record<'cursor' | 'q', string>>

async function loadNearby({ lat, lng }: Coordinates, query: Query, signal?: AbortSignal): Promise<Page<Activity>> {
  const target = withQuery(path`/activities`, { lat, lng, radius: NEARBY_RADIUS_M, ...query })
  const { items, nextCursor } = await listActivities(target, signal)
  return { items: items.filter(isOnGlobe), nextCursor }
}

/**
 * The nearest meetings around a point, as many as a few pages hold: the one that starts soonest may be farther than the
 * first page. `showPart` gets that while the others are on their way.
 */
export async function listNearby(
  center: Coordinates,
  signal: AbortSignal,
  showPart: (first: Nearby) => void,
): Promise<Nearby> {
  let { items, nextCursor } = await loadNearby(center, {}, signal)
  showPart({ items })
  for (let page = 2; nextCursor && page <= PAGES_MAX; page += 1) {
    const next = await loadNearby(center, { cursor: nextCursor }, signal).catch(() => null)
    if (!next) break
    items = [...items, ...withoutKnown(next.items, items)]
    nextCursor = next.nextCursor
  }
  return { items, isWhole: !nextCursor }
}

/** Finds by name those that the list doesn't reach. */
export const findNearby = async (center: Coordinates, q: string): Promise<Activity[]> =>
  (await loadNearby(center, { q })).items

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
