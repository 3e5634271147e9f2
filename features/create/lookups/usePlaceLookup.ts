import { useCallback, useRef } from 'react'

import { useAuth } from '@/lib/account/session'
import { useWhileFocused } from '@/lib/async/focus'
import { useSearch } from '@/lib/async/search'
import { useLoad } from '@/lib/async/useLoad'
import { homeOrDeviceCoords } from '@/lib/geo/locationChoice'
import { PLACE_MATRIX, placeDetails, searchPlaces } from '@/lib/places/api'
import { closedAtNote } from '@/lib/places/hours'
import type { ActivityType, Coordinates, Place } from '@/lib/records'
import { usePending } from '@/shell/PendingPicks'

import { type ActivityForm, type ChangeForm, handedPlace, pickedPlace } from '../form/activityForm'
import type { Opening } from '../form/opening'
import { startOf, withinHours } from '../form/when'

/** A shorter text says too little: the places of the kind nearby stand in for it. */
export const PLACE_QUERY_MIN = 2
/** The most results that a step lists. */
export const PLACES_SHOWN = 6

/** What suits a kind. One that this version does not know is taken for a coffee. */
export const nearbyFor = (type: ActivityType) => PLACE_MATRIX[type] ?? PLACE_MATRIX.coffee

/** The places found for a text near a point. The empty text finds none. */
export function usePlacesNear(text: string, center: Coordinates | null) {
  // Another function would search anew.
  const search = useCallback((query: string) => searchPlaces(query, center), [center])
  const { found: results = [], loading: searching } = useSearch<Place>(text, search, PLACE_QUERY_MIN)
  return { results, searching }
}

/** The form's place: suggestions while it is typed, what other screens have picked, and its opening hours. */
export function usePlaceLookup(form: ActivityForm, change: ChangeForm, { startsAt, repeatOf }: Opening) {
  const { type, place, placePicked, placeId } = form
  const { country, city } = useAuth().user ?? {}
  const center = useLoad(() => homeOrDeviceCoords(country, city), [country, city], { once: true }).data ?? null

  const nearby = center ? nearbyFor(type).keyword : ''
  const query = place.trim().length >= PLACE_QUERY_MIN ? place : nearby
  const { results, searching } = usePlacesNear(placePicked ? '' : query, center)

  const { place: handedOver, setPlace: setHandedOver } = usePending()
  // Another form may lie open beneath this one: the place is for the one that comes to the front.
  useWhileFocused(() => {
    if (handedOver) change(handedPlace(handedOver))
    setHandedOver(null)
  }, handedOver !== null)

  /** The place whose hours may move the start. */
  const fitsStartTo = useRef<string>(undefined)
  const { data: hours } = useLoad(() => placeDetails(placeId ?? ''), [placeId], {
    once: true,
    enabled: placeId !== null,
    onLoaded: details => {
      if (details && fitsStartTo.current === placeId) change(current => withinHours(current, details))
    },
  })

  const pickInPhrase = (picked: Place) => {
    if (!startsAt && !repeatOf) fitsStartTo.current = picked.id
    change(pickedPlace(picked))
  }

  return { center, results, searching, closedNote: hours ? closedAtNote(hours, startOf(form)) : null, pickInPhrase }
}
