/** An own place as its editor holds it, and as it is saved. */
import type { Coordinates, MyPlace, MyPlaceWrite } from '@/lib/records'
import type { PickedPoint } from '@/shell/PendingPicks'

export const OWN_PLACE_PHOTO_MAX = 6
export const OWN_PLACE_TEXT_MAX = 500

export const PLACE_GONE = 'Место не найдено'

/** What a guest needs at the door, in the order in which they need it. */
export const ENTRY_DETAILS = [
  { key: 'entrance', label: 'Подъезд' },
  { key: 'floor', label: 'Этаж' },
  { key: 'apartment', label: 'Квартира' },
  { key: 'intercom', label: 'Домофон' },
] as const

export type PlaceTexts = Record<'name' | 'description' | (typeof ENTRY_DETAILS)[number]['key'], string> & {
  /** null until it is edited or was stored: so long it follows the picked point. */
  address: string | null
}

export const textsOf = (place?: MyPlace): PlaceTexts => ({
  name: place?.name ?? '',
  address: place?.address || null,
  description: place?.description ?? '',
  entrance: place?.entrance ?? '',
  floor: place?.floor ?? '',
  apartment: place?.apartment ?? '',
  intercom: place?.intercom ?? '',
})

export const addressOf = ({ address }: PlaceTexts, picked: PickedPoint | null): string => address ?? picked?.name ?? ''

const orNull = (text: string | null): string | null => text?.trim() || null

export const placeBody = (texts: PlaceTexts, { lat, lng }: Coordinates, photos: string[]): MyPlaceWrite => ({
  name: texts.name.trim(),
  lat,
  lng,
  address: orNull(texts.address),
  description: orNull(texts.description),
  entrance: orNull(texts.entrance),
  floor: orNull(texts.floor),
  apartment: orNull(texts.apartment),
  intercom: orNull(texts.intercom),
  photos,
})
