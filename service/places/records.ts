/** What the service remembers of places. */
import type { Coordinates, HelperRole, MyPlace, PlaceDetails } from '@/lib/records'

/** What people said about a place, under whatever id the app knows it by. */
export interface PlaceNotes extends Coordinates {
  /** Shorter than a place's own id, so that the app can tell them apart. */
  id: string
  placeId: string | null
  name: string
  tags: Map<string, Set<string>>
  visitedBy: Set<string>
}

export interface StoredMyPlace extends MyPlace {
  ownerId: string
  helpers: Map<string, HelperRole>
}

export const placeRecords = () => ({
  places: new Map<string, PlaceDetails>(),
  placeNotes: new Map<string, PlaceNotes>(),
  myPlaces: new Map<string, StoredMyPlace>(),
})
