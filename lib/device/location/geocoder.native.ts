import { reverseGeocodeAsync } from 'expo-location'

import type { GeocodedArea } from '../../geo/cities'
import type { Coordinates } from '../../records'

/** The country and city around a point; null when the phone's geocoder knows none. */
export const areaAt = async ({ lat, lng }: Coordinates): Promise<GeocodedArea | null> =>
  (await reverseGeocodeAsync({ latitude: lat, longitude: lng }))[0] ?? null
