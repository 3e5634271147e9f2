import type { GeocodedArea } from '../../geo/cities'
import { LISTED_COUNTRIES } from '../../geo/cityDirectory'
import { distanceMeters } from '../../geo/geometry'
import type { Coordinates } from '../../records'

/** Beyond this the point belongs to some other town. */
const CITY_REACH_METERS = 40_000

/** Browsers have no geocoder: the nearest city of our own list stands in for it. */
export async function areaAt(point: Coordinates): Promise<GeocodedArea | null> {
  const near = LISTED_COUNTRIES.flatMap(({ iso, cities }) =>
    cities.map(({ name, center }) => ({ isoCountryCode: iso, city: name, meters: distanceMeters(point, center) })),
  ).filter(({ meters }) => meters < CITY_REACH_METERS)
  return near.sort((one, other) => one.meters - other.meters)[0] ?? null
}
