/** Finds the place that the page's address means: its id may be a place's, a meeting's or a list entry's. */
import { getActivity } from '@/lib/activities/api'
import { changeActivity } from '@/lib/activities/organising'
import { isNamed, NEARBY_RADIUS_M, placeDetailsChecked, searchPlacesChecked } from '@/lib/places/api'
import type { Coordinates, Place, PlaceDetails } from '@/lib/records'

/** What the opener knows of the place. */
export interface PlaceLink {
  id: string
  name?: string
  point: Coordinates | null
}

export function idKind(id: string): 'activity' | 'provider' | 'other' {
  // First, since it would pass for a provider's id too.
  if (/^[0-9a-f-]{36}$/.test(id)) return 'activity'
  return /^[A-Za-z0-9_-]{20,}$/.test(id) ? 'provider' : 'other'
}

const metersTo = ({ distanceMeters }: Place): number => distanceMeters ?? Infinity

/** A namesake further away is another place. */
async function findNamed({ name = '', point }: PlaceLink): Promise<Place | undefined> {
  const { items, failed } = await searchPlacesChecked(name, point)
  if (failed) throw new Error('place: not searched')
  const hits = items.filter(hit => isNamed(hit, name))
  if (!point) return hits[0]
  return hits.filter(hit => metersTo(hit) <= NEARBY_RADIUS_M).sort((a, b) => metersTo(a) - metersTo(b))[0]
}

/**
 * Tells the service which place a meeting is at, which it refuses unless the viewer may edit the meeting. Anybody may
 * have written the address: one with another place than the meeting's own would lead its guests there.
 */
async function attachPlace({ id, name, point }: PlaceLink, placeId: string): Promise<void> {
  const { place, lat, lng, userPlaceId } = await getActivity(id)
  // An own place keeps its guests among themselves.
  if (userPlaceId) return
  if (place === name && lat === point?.lat && lng === point.lng) await changeActivity(id, { placeId })
}

async function readDetails(id: string): Promise<PlaceDetails | null> {
  const { details, failed } = await placeDetailsChecked(id)
  if (failed) throw new Error('place: no details')
  return details
}

/** null when nothing more is to be known. */
export async function resolvePlace(link: PlaceLink): Promise<PlaceDetails | null> {
  const { id, point } = link
  const kind = idKind(id)
  if (kind === 'provider') return readDetails(id)

  const hit = await findNamed(link)
  if (!hit) return null
  if (kind === 'activity' && point) attachPlace(link, hit.id).catch(() => {})
  return readDetails(hit.id)
}
