/** What the service remembers of places. */
import type { Coordinates, HelperRole, MyPlace, PlaceDetails, PlaceListWrite } from '@/lib/records'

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
  /** null once it is deleted. */
  ownerId: string | null
  helpers: Map<string, HelperRole>
}

export interface StoredReview {
  id: string
  placeKey: string
  authorId: string
  text: string
  /** 1 or -1, by who voted. */
  votes: Map<string, number>
}

export interface StoredPlaceList extends PlaceListWrite {
  id: string
  ownerId: string
  collaborators: Set<string>
  savedBy: Set<string>
  items: { id: string; placeKey: string; note: string | null }[]
}

export const placeRecords = () => ({
  places: new Map<string, PlaceDetails>(),
  /** By the place's key: its own id, or that of the meeting that stands for it. */
  placeNotes: new Map<string, PlaceNotes>(),
  placeReviews: new Map<string, StoredReview>(),
  placeLists: new Map<string, StoredPlaceList>(),
  myPlaces: new Map<string, StoredMyPlace>(),
})
