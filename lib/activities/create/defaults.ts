/** What the creation form says and sends for the title, the seats and the place when the host leaves them open. */
import type { ActivityType, Coordinates } from '../../records'
import { seatsPhrase } from '../seats'

interface Untouched {
  when: boolean
  /** Describes the time; an evening when missing. */
  whenWord?: string | null
  seats: boolean
  seatsCount: number
}

/** Names what the form filled in by itself; null when the user has set all of it. */
export function defaultsHint({ when, whenWord, seats, seatsCount }: Untouched): string | null {
  const parts = [when && (whenWord || 'вечер'), seats && seatsPhrase(seatsCount)].filter(Boolean)
  return parts.length > 0 ? `Заполнили за вас: ${parts.join(', ')} — можно не менять` : null
}

export const DEFAULT_TITLE: Record<ActivityType, string> = {
  coffee: 'Кофе',
  sport: 'Спорт',
  meeting: 'Деловая встреча',
  dinner: 'Ужин',
  trip: 'Поездка',
}

export const defaultTitle = (type?: ActivityType | null): string => (type && DEFAULT_TITLE[type]) ?? 'Встреча'

export const PLACE_TBD_TEXT = 'Место уточним в чате'

interface PhrasePlace {
  place: string
  cityCenter?: Coordinates | null
  /** Used when the centre isn't known; may be where the user stands. */
  fallback?: Coordinates | null
}

interface PhrasePlan {
  placeTbd: boolean
  place: string
  /** A rough point for a place to be agreed, when one is known. */
  coords: Coordinates | null
}

const toHundredth = (degrees: number): number => Math.round(degrees * 100) / 100

/** The place of a meeting created by its phrase. */
export function phrasePlan({ place, cityCenter, fallback }: PhrasePlace): PhrasePlan {
  const text = place.trim()
  if (text) return { placeTbd: false, place: text, coords: null }
  const open = { placeTbd: true, place: PLACE_TBD_TEXT }
  if (cityCenter) return { ...open, coords: { lat: cityCenter.lat, lng: cityCenter.lng } }
  return { ...open, coords: fallback ? { lat: toHundredth(fallback.lat), lng: toHundredth(fallback.lng) } : null }
}

interface PlaceField {
  place: string
  phrase: boolean
  editing: boolean
  /** The place of the edited meeting was to be agreed. */
  wasTbd: boolean
}

interface PlaceRule {
  valid: boolean
  /** The place is to be agreed. */
  tbd: boolean
  sendPlace: boolean
}

export function placeRule({ place, phrase, editing, wasTbd }: PlaceField): PlaceRule {
  if (place.trim()) return { valid: true, tbd: false, sendPlace: true }
  if (phrase) return { valid: true, tbd: true, sendPlace: true }
  // Left blank again, the place stays to be agreed.
  if (editing && wasTbd) return { valid: true, tbd: false, sendPlace: false }
  return { valid: false, tbd: false, sendPlace: true }
}
