/** Finding places and addresses, and what happens there. Nothing here throws: what failed is empty, or says so. */
import { listActivities } from '../activities/lists'
import { recordFrom } from '../client/answers'
import { api, type ApiPath, isNotFound, path, withQuery } from '../client/api'
import { distanceMeters, parseCoords } from '../geo/geometry'
import type { Activity, ActivityType, Coordinates, Place, PlaceDetails } from '../records'
import { folded } from '../text/folded'
import { filterPlaceActivities } from './lines'

type Near = Coordinates | null | undefined

export interface PlaceSearch {
  items: Place[]
  failed: boolean
  /** Asks for the next page; null on the last one. */
  nextPageToken: string | null
}

interface PlaceActivities {
  items: Activity[]
  failed: boolean
}

export interface PointAddress {
  address: string
  shortAddress: string
}

type FoundAddress = PointAddress & Coordinates

/** What to look for before anything is typed, and the heading over what is found. */
export const PLACE_MATRIX = {
  coffee: { keyword: 'кофейня', label: 'Кофейни рядом' },
  sport: { keyword: 'парк спортзал', label: 'Где размяться рядом' },
  meeting: { keyword: 'коворкинг кафе', label: 'Места для встречи рядом' },
  dinner: { keyword: 'ресторан кафе', label: 'Где поесть рядом' },
  trip: { keyword: 'парковка заправка вокзал', label: 'Откуда стартуете' },
} as const satisfies Record<ActivityType, { keyword: string; label: string }>

/** What lies this close to a point is at that point. */
export const NEARBY_RADIUS_M = 150

/** Texts that read as coordinates find nothing: callers open such a point themselves. */
export async function searchPlacesChecked(text: string, near?: Near, pageToken?: string | null): Promise<PlaceSearch> {
  const q = text.trim()
  if (q.length < 2 || parseCoords(q)) return { items: [], failed: false, nextPageToken: null }
  try {
    const query = { q, lat: near?.lat, lng: near?.lng, pageToken }
    const answer = await api.get<Partial<PlaceSearch>>(withQuery(path`/places/search`, query))
    const items = answer.items ?? []
    return {
      items: near ? items.map(place => ({ ...place, distanceMeters: distanceMeters(near, place) })) : items,
      failed: false,
      nextPageToken: answer.nextPageToken ?? null,
    }
  } catch {
    return { items: [], failed: true, nextPageToken: null }
  }
}

export const searchPlaces = async (text: string, near?: Near): Promise<Place[]> =>
  (await searchPlacesChecked(text, near)).items

/** Tells a hit from the business next door to a home: the search looks at addresses, too. */
export const isNamed = ({ name }: Place, text: string): boolean => folded(name.trim()) === folded(text.trim())

export async function reverseGeocode(lat: number, lng: number): Promise<PointAddress | null> {
  try {
    const { address, shortAddress } = await api.get<PointAddress>(withQuery(path`/places/reverse`, { lat, lng }))
    return address && shortAddress ? { address, shortAddress } : null
  } catch {
    return null
  }
}

export async function geocodeAddress(text: string, near?: Near): Promise<FoundAddress | null> {
  const q = text.trim()
  if (q.length < 3) return null
  try {
    const query = { q, lat: near?.lat, lng: near?.lng }
    const { lat, lng, address, shortAddress } = await api.get<FoundAddress>(withQuery(path`/places/geocode`, query))
    return lat != null && lng != null && address && shortAddress ? { lat, lng, address, shortAddress } : null
  } catch {
    return null
  }
}

/** An unknown place is no failure: asking again would not help. */
export async function placeDetailsChecked(id: string): Promise<{ details: PlaceDetails | null; failed: boolean }> {
  try {
    return { details: recordFrom(await api.get<PlaceDetails>(path`/places/${id}`)), failed: false }
  } catch (error) {
    return { details: null, failed: !isNotFound(error) }
  }
}

export const placeDetails = async (id: string): Promise<PlaceDetails | null> => (await placeDetailsChecked(id)).details

/** Coming and running activities at a place; with its point also from a service that can't list them by place. */
export async function placeActivities(id: string, point?: Near): Promise<PlaceActivities> {
  const here = async (target: ApiPath): Promise<PlaceActivities> => {
    const { items } = await listActivities(target)
    return { items: filterPlaceActivities(items, id), failed: false }
  }
  try {
    return await here(path`/places/${id}/activities`)
  } catch (error) {
    if (!point) return { items: [], failed: !isNotFound(error) }
  }
  try {
    return await here(withQuery(path`/activities`, { lat: point.lat, lng: point.lng, radius: NEARBY_RADIUS_M }))
  } catch {
    return { items: [], failed: true }
  }
}

/** Three letters in a row and a number: "Тверская 7", not "7 11". */
export function looksLikeStreetAddress(text: string): boolean {
  const typed = text.trim()
  return typed.length >= 4 && /\p{L}{3}/u.test(typed) && /\d/.test(typed)
}
